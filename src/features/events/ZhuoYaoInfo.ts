import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { type AwardTemplateInfo, AwardType } from '../../data/templates/AwardTemplateList'
import type { impHuntReply, impHuntTimeReply, MessageContent } from './eventMessages'

/** Each box needs imps of this many kinds. */
const IMP_KINDS_PER_BOX = 3

/** A box that opens when enough of three kinds of imps were caught. */
export class ZhuoYaoItemInfo {
  readonly id: number
  /** How many imps of each kind the box needs, and how many the player has caught. */
  readonly monsters: readonly { readonly id: number; readonly needCount: number; hasCount: number }[]
  /** Whether the player has claimed the box. */
  hasGet = false
  /** Whether the request for the box was sent. It must not be sent again. */
  hasSend = false

  constructor(readonly template: AwardTemplateInfo) {
    this.id = template.id
    this.monsters = facade.stringUtils
      .strItemSplitToInts(template.condition)
      .slice(0, IMP_KINDS_PER_BOX)
      .map(([id = 0, needCount = 0]) => ({ id, needCount, hasCount: 0 }))
  }

  isComplete() {
    return this.monsters.every(({ hasCount, needCount }) => hasCount >= needCount)
  }

  /** Returns whether the box needs imps of this kind. */
  setMonsterCount(id: number, count: number) {
    const monster = this.monsters.find(each => each.id === id)
    if (monster) monster.hasCount = count
    return monster !== undefined
  }
}

/** The imp hunt (全民捉妖): players catch imps, which fill three boxes. */
export class ZhuoYaoInfo extends EventDispatcher {
  exp = 0
  items: readonly ZhuoYaoItemInfo[] = []
  /** When the next imps appear, in seconds of server time. */
  monsterTime = 0

  /** Called each time the player enters the event. */
  init() {
    const rows = gameData.allTemplates.awardTemplateList.getTypeList(AwardType.impHunt) ?? []
    this.items = rows.map(row => new ZhuoYaoItemInfo(row))
  }

  initInfo({ exp, monsters, awardIds }: MessageContent<typeof impHuntReply>) {
    this.exp = exp
    for (const box of this.items) {
      for (const { id, count } of monsters) box.setMonsterCount(id, count)
      if (awardIds.includes(box.id)) box.hasGet = true
    }
    this.tell(EventNames.war_zhuoyao_info)
  }

  initMonsterTime({ monsterTime }: MessageContent<typeof impHuntTimeReply>) {
    this.monsterTime = monsterTime
    this.tell(EventNames.war_zhuoyao_monsterTime)
  }

  clear() {
    this.exp = this.monsterTime = 0
    this.items = []
  }
}
