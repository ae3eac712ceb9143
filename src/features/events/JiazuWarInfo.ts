import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../../scene/SceneInfo'
import type {
  clubWarCrystalReply,
  clubWarPointsReply,
  clubWarReply,
  clubWarSigningReply,
  encouragementsReply,
  MessageContent,
} from './eventMessages'

type War = MessageContent<typeof clubWarReply>

/** An encouragement (鼓舞), which raises a property. */
interface JiazuWarGuwuInfo {
  /** The number of the property: 1 is attack, 2 defence, 3 health. */
  readonly place: number
  level: number
  /** Added to the basic success rate, in percent. It grows with each failure. */
  addRate: number
}

/** Whether the player's club has signed up for tonight's war, or why it can't. */
export const SignType = { none: 0, signed: 1, tooFew: 2, tooWeak: 3, noClub: 4, closed: 5 } as const

/** The tips that tell the officers of a club whether it has signed up, or why it can't. */
export const signUpTips: Readonly<Record<number, string>> = {
  [SignType.signed]: '报名成功',
  [SignType.tooFew]: '今日活跃人数不足5人',
  [SignType.tooWeak]: '家族实力不足',
  [SignType.noClub]: '您没有加入帮派',
  [SignType.closed]: '活动未开启',
}

const makeEncouragementSlots = (): JiazuWarGuwuInfo[] =>
  [1, 2, 3].map(place => ({ place, level: 0, addRate: 0 }))

/** The club war (家族大战). */
export class JiazuWarInfo extends EventDispatcher {
  /** One of `SignType`. */
  signType = 0
  /** The two clubs by side (`warState`). */
  clubs: ReadonlyMap<number, War['clubs'][number]> = new Map()
  players: War['players'] = []
  selfScore = 0
  selfRank = 0

  /** The encouragements for the player alone. */
  readonly personGuwuInfo = makeEncouragementSlots()
  /** The encouragements for the whole club of side 1, and for that of side 2. */
  readonly jiazuGuwu1Info = makeEncouragementSlots()
  readonly jiazuGuwu2Info = makeEncouragementSlots()
  /** The basic success rate of an encouragement, in percent. */
  readonly baseRate = 50
  /** How much each level of an encouragement raises its property, in percent. */
  readonly guwuAddPercent = 10
  readonly guwuMaxLevel = 5
  // The prices of an encouragement, in diamonds
  readonly personGuwuNeedMoney = 10
  readonly jiazuGuwuNeedMoney = 50
  readonly guwuPropertyName = ['攻击', '防御', '血量']
  readonly guwuIconPath = [1, 2, 3].map(place => `icon/ui_clubWarSkillIcon${place}.png`)

  /** Where the player's side delivers its crystals. */
  sendPoints: readonly Readonly<Point>[] = []
  /** Whether the player has handed in a crystal, and the server has not answered yet. */
  hasCollectSubmit = false

  private _sceneInfo: SceneInfo | null = null
  /** Id of the place on the map where crystals can be gathered. */
  private _collectId = 0
  /** How many crystals can still be gathered there. */
  private _collectLeftCount = 0

  setSceneInfo(sceneInfo: SceneInfo) {
    this._sceneInfo = sceneInfo
  }

  /** Called when the player enters the club war. Crystals can appear on the map after the message that counts them. */
  init() {
    this._sceneInfo?.sceneCollectList.addEventListener(
      EventNames.sceneInfo_addCollect,
      this.showCrystalsLeft,
      this,
    )
  }

  initSign({ signType }: MessageContent<typeof clubWarSigningReply>) {
    const hasChanged = signType !== this.signType
    const isOfficer = (gameData.selfPlayerInfo?.clubJob ?? 0) > 0
    const text = signUpTips[signType]
    this.signType = signType
    if (hasChanged && isOfficer && text) facade.tipsManager.quickTip.show(text)
    this.tell(EventNames.war_jiazu_signUpdate)
  }

  initInfo({ clubs, players, selfScore, selfRank }: War) {
    const isFirstMessage = this.players.length === 0
    const gain = selfScore - this.selfScore
    if (!isFirstMessage && gain > 0) facade.tipsManager.quickTip.show(`获得积分:${gain}`)
    this.clubs = new Map(clubs.map(club => [club.warState, club]))
    this.players = players
    this.selfScore = selfScore
    this.selfRank = selfRank
    this.tell(EventNames.war_jiazu_infoUpdate)
  }

  /** Encouragements that are missing in the message stay as they are. */
  initGuWu({ own, clubs }: MessageContent<typeof encouragementsReply>) {
    updateEncouragements(this.personGuwuInfo, own)
    for (const { warState: side, slots } of clubs) {
      updateEncouragements(side === 1 ? this.jiazuGuwu1Info : this.jiazuGuwu2Info, slots)
    }
    this.tell(EventNames.war_jiazu_guwuUpdate)
  }

  initCollect({ collectId, left }: MessageContent<typeof clubWarCrystalReply>) {
    this._collectId = collectId
    this._collectLeftCount = left
    this.showCrystalsLeft()
  }

  initPoints({ points }: MessageContent<typeof clubWarPointsReply>) {
    const side = this._sceneInfo?.scenePlayerList.selfPlayer?.warState
    this.sendPoints = points.filter(({ warState }) => warState === side).map(({ x, y }) => ({ x, y }))
    this.tell(EventNames.war_jiazu_pointUpdate)
  }

  /** Called when the player has left any copy. `signType` is kept, so that its tip is not shown again. */
  clear() {
    this._sceneInfo?.sceneCollectList.removeEventListener(
      EventNames.sceneInfo_addCollect,
      this.showCrystalsLeft,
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

  /** Shows the number of crystals that are left on the map. */
  private showCrystalsLeft() {
    const crystal = this._sceneInfo?.sceneCollectList.getCollect(this._collectId)
    crystal?.setCollectLeftCount(this._collectLeftCount)
  }
}

function updateEncouragements(slots: readonly JiazuWarGuwuInfo[], changes: readonly JiazuWarGuwuInfo[]) {
  for (const { place, level, addRate } of changes) {
    const slot = slots[place - 1]
    if (slot) Object.assign(slot, { level, addRate })
  }
}
