import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { AlertKind } from '../../../data/AlertKind'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import { ask } from '../../../ui/common/ask'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { showItem } from '../../../ui/common/showItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { getOwnRank } from '../../player/getOwnRank'
import { getMaxImpHuntExperience } from '../eventRules'

const BOX_COUNT = 3
const IMP_KINDS = 3
/** A time that is further ahead, in seconds, is not valid: then the countdown shows 0. */
const MAX_COUNT_DOWN = 1_000_000
const TIMER_OFFSET = { left: 150, y: -160 }
const EXIT_DELAY = 5

/** Shown in the imp hunt: three boxes, each for a number of imps of three kinds. Full boxes are claimed at once. */
export class ZhuoyaoFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.zhuoyaoInfo
  private readonly exit = facade.copyTester.makeExitCallback()
  private isDone = false

  constructor(private readonly controller: ScenePanelController) {
    super('hdZhuoYaoFollowPanel.ExportJson')
    this.setTexts({ desLabel: '获得经验:' })
    this.find('timeLayer').setPosition(gameData.winWidth / 2 - TIMER_OFFSET.left, TIMER_OFFSET.y)
    this.model.items.slice(0, BOX_COUNT).forEach(({ template }, i) => {
      const [id, count] = template.awardList[getOwnRank() - 1] ?? []
      if (id) showItem(this, `box${i + 1}`, [id, count ?? 1])
    })
    this.follow(this.model, EventNames.war_zhuoyao_info, this.updateBoxes)
    this.follow(this.model, EventNames.war_zhuoyao_monsterTime, this.updateTime)
    this.updateTime()
    this.updateBoxes()
  }

  private updateTime() {
    const left = this.model.monsterTime - gameData.serverTime.getSystemTimeSec()
    const seconds = left > 0 && left < MAX_COUNT_DOWN ? left : 0
    this.countDown('timeLayer/timeLabel', seconds, {
      format: TimeFormat.seconds,
      textKey: 'common.timeTips3',
    })
  }

  private updateBoxes() {
    const { exp, items } = this.model
    const { getWanCount } = facade.stringUtils
    this.setTexts({ expLabel: `${getWanCount(exp)}/${getWanCount(getMaxImpHuntExperience(getOwnRank()))}` })
    items.slice(0, BOX_COUNT).forEach((box, i) => {
      box.monsters.forEach(({ hasCount, needCount }, kind) => {
        const color = hasCount >= needCount ? ColorType.lightGreen : ColorType.red
        this.setTexts({ [`label${i * IMP_KINDS + kind + 1}`]: [`${hasCount}/${needCount}`, color] })
      })
      const isFull = box.isComplete()
      this.reveal(isFull && box.hasGet, `hasGotFlag${i + 1}`)
      if (!isFull || box.hasGet || box.hasSend) return
      box.hasSend = true
      this.controller.warMessageSender.sendZhuoYaoGetAward(box.id)
    })
    const claimed = items.filter(box => box.isComplete() && box.hasGet)
    if (claimed.length >= BOX_COUNT && !this.isDone) this.finish()
  }

  private finish() {
    this.isDone = true
    const text = '恭喜你获得了所有捉妖奖励啦，即将自动退出活动地图！'
    ask(this, { kind: AlertKind.ok, text, yes: this.exit, seconds: EXIT_DELAY })
  }
}
