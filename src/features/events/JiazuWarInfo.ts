import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../../scene/SceneInfo'
import type {
  jiazuCollectReply,
  jiazuGuwuReply,
  jiazuPointReply,
  jiazuSignReply,
  jiazuWarReply,
  Told,
} from './eventMessages'

type War = Told<typeof jiazuWarReply>

/** How much an inspiration gives already, and by how much the chance of the next one has risen. */
interface JiazuWarGuwuInfo {
  readonly place: number
  level: number
  addRate: number
}

/** How the own club stands with tonight's war. */
export const SignType = { none: 0, signed: 1, tooFew: 2, tooWeak: 3, noClub: 4, closed: 5 } as const

/** What officers are told of it. */
export const signTips: Readonly<Record<number, string>> = {
  [SignType.signed]: '报名成功',
  [SignType.tooFew]: '今日活跃人数不足5人',
  [SignType.tooWeak]: '家族实力不足',
  [SignType.noClub]: '您没有加入帮派',
  [SignType.closed]: '活动未开启',
}

const makeSlots = (): JiazuWarGuwuInfo[] => [1, 2, 3].map(place => ({ place, level: 0, addRate: 0 }))

/** The war of clubs. */
export class JiazuWarInfo extends EventDispatcher {
  signType = 0
  /** By side. */
  clubs: ReadonlyMap<number, War['clubs'][number]> = new Map()
  players: War['players'] = []
  selfScore = 0
  selfRank = 0

  readonly personGuwuInfo = makeSlots()
  /** Of the first side, and of the other one. */
  readonly jiazuGuwu1Info = makeSlots()
  readonly jiazuGuwu2Info = makeSlots()
  /** In percent. */
  readonly baseRate = 50
  readonly guwuAddPercent = 10
  readonly guwuMaxLevel = 5
  /** In diamonds. */
  readonly personGuwuNeedMoney = 10
  readonly jiazuGuwuNeedMoney = 50
  readonly guwuPropertyName = ['攻击', '防御', '血量']
  readonly guwuIconPath = [1, 2, 3].map(place => `icon/ui_clubWarSkillIcon${place}.png`)

  /** Where the own side hands in its crystals. */
  sendPoints: readonly Readonly<Point>[] = []
  /** One was handed in, and the server has not answered yet. */
  hasCollectSubmit = false

  private _sceneInfo: SceneInfo | null = null
  private _collectId = 0
  private _collectLeftCount = 0

  setSceneInfo(sceneInfo: SceneInfo) {
    this._sceneInfo = sceneInfo
  }

  /** The player is in the war: what can be gathered comes onto the map one by one. */
  init() {
    this._sceneInfo?.sceneCollectList.addEventListener(
      EventNames.sceneInfo_addCollect,
      this.applyCollect,
      this,
    )
  }

  initSign({ signType }: Told<typeof jiazuSignReply>) {
    const isNews = signType !== this.signType
    this.signType = signType
    const text = signTips[signType]
    if (isNews && text && (gameData.selfPlayerInfo?.clubJob ?? 0) > 0) facade.tipsManager.quickTip.show(text)
    this.tell(EventNames.war_jiazu_signUpdate)
  }

  initInfo({ clubs, players, selfScore, selfRank }: War) {
    const gain = selfScore - this.selfScore
    if (this.players.length > 0 && gain > 0) facade.tipsManager.quickTip.show(`获得积分:${gain}`)
    this.clubs = new Map(clubs.map(club => [club.warState, club]))
    this.players = players
    this.selfScore = selfScore
    this.selfRank = selfRank
    this.tell(EventNames.war_jiazu_infoUpdate)
  }

  /** Slots that are not named stay as they are. */
  initGuWu({ own, clubs }: Told<typeof jiazuGuwuReply>) {
    updateSlots(this.personGuwuInfo, own)
    for (const { warState, slots } of clubs) {
      updateSlots(warState === 1 ? this.jiazuGuwu1Info : this.jiazuGuwu2Info, slots)
    }
    this.tell(EventNames.war_jiazu_guwuUpdate)
  }

  initCollect({ collectId, left }: Told<typeof jiazuCollectReply>) {
    this._collectId = collectId
    this._collectLeftCount = left
    this.applyCollect()
  }

  initPoints({ points }: Told<typeof jiazuPointReply>) {
    const side = this._sceneInfo?.scenePlayerList.selfPlayer?.warState
    this.sendPoints = points.filter(({ warState }) => warState === side).map(({ x, y }) => ({ x, y }))
    this.tell(EventNames.war_jiazu_pointUpdate)
  }

  /** He has left a copy: what his club has signed for holds on, and is no news afterwards. */
  clear() {
    this._sceneInfo?.sceneCollectList.removeEventListener(
      EventNames.sceneInfo_addCollect,
      this.applyCollect,
      this,
    )
    this.selfScore = this.selfRank = 0
    this.clubs = new Map()
    this.players = []
    this.sendPoints = []
    this.hasCollectSubmit = false
    this._collectId = this._collectLeftCount = 0
    for (const slot of [...this.personGuwuInfo, ...this.jiazuGuwu1Info, ...this.jiazuGuwu2Info]) {
      slot.level = slot.addRate = 0
    }
  }

  private applyCollect() {
    const crystal = this._sceneInfo?.sceneCollectList.getCollect(this._collectId)
    crystal?.setCollectLeftCount(this._collectLeftCount)
  }
}

function updateSlots(slots: readonly JiazuWarGuwuInfo[], news: readonly JiazuWarGuwuInfo[]) {
  for (const { place, level, addRate } of news) {
    const slot = slots[place - 1]
    if (slot) Object.assign(slot, { level, addRate })
  }
}
