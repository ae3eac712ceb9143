import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { OpenActivityTemplateInfo } from '../../data/templates/OpenActivityTemplateList'
import type { ByteArray } from '../../net/ByteArray'
import type { ClaimState } from '../../ui/common/showClaim'
import { advanceRaces } from './advanceRaces'
import type { OpenSelfInfo } from './OpenSelfInfo'
import { loginGiftReply, openDaysRewardsReply, rushReply } from './openMessages'
import { WaiXingChongjieInfo } from './WaiXingChongjieInfo'

/** The events of a server's first days, and the rewards that the player has claimed in them. */
export class OpenInfo extends EventDispatcher {
  /** The claimed rewards, in the order in which the server first sent them. */
  readonly selfInfoList: OpenSelfInfo[] = []
  /** The days whose login gift is claimed. */
  loginGiftAwardList: readonly number[] = []
  readonly waiXingChongJieInfo = new WaiXingChongjieInfo()
  /** The server's day for which today's events were last listed; null after a logout. */
  private dayOfListedEvents: number | null = null

  constructor() {
    super()
    this.addListeners()
  }

  /** Reads rewards that the player has claimed. Rewards that the message does not list keep their state. */
  setOpenSelfInfo(bytes: ByteArray) {
    const { records } = openDaysRewardsReply.read(bytes)
    this.listEventsIfOutdated()
    for (const record of records) this.insertSelfInfo(record)
    this.tell(EventNames.playerInfo_selfInfo_Update)
  }

  insertSelfInfo(record: OpenSelfInfo) {
    const index = this.selfInfoList.findIndex(({ id }) => id === record.id)
    if (index < 0) this.selfInfoList.push(record)
    else this.selfInfoList[index] = record
    this.tell(EventNames.playerInfo_selfInfo_Update, record.id)
  }

  /** The record of a claimed reward, by the id of its table row. Undefined if the player has not claimed it. */
  getSelfInfoById(id: number): OpenSelfInfo | undefined {
    return this.selfInfoList.find(record => record.id === id)
  }

  /** The rewards of an event, as long as it runs today. */
  getInfoByShowType(showType: number) {
    const { openInfoList } = gameData.allTemplates.openActivityTemplateList
    return openInfoList.filter(row => row.showType === showType)
  }

  /** Whether the reward for a goal in a companion's star race can be claimed. */
  getRaceClaimState({ id, showType, conditionList }: OpenActivityTemplateInfo): ClaimState {
    if (this.getSelfInfoById(id)) return 'claimed'
    const stars = gameData.advanceItemList.getStarByType(advanceRaces[showType]?.advanceType ?? 0)
    const requiredStars = conditionList[0]?.[0] ?? Number.POSITIVE_INFINITY
    return stars >= requiredStars ? 'ready' : 'unearned'
  }

  setLoginGiftInfo(bytes: ByteArray) {
    this.loginGiftAwardList = loginGiftReply.read(bytes).days
    this.listEventsIfOutdated()
    this.tell(EventNames.playerInfo_loginGiftInfo_Update)
  }

  updateWaiXingChongJieInfo(bytes: ByteArray) {
    const { templateId, state } = rushReply.read(bytes)
    this.waiXingChongJieInfo.tempId = templateId
    this.waiXingChongJieInfo.state = state
    console.log('#外形冲阶活动信息', templateId, state)
    this.tell(EventNames.playerInfo_waiXingChongJie)
  }

  /** Lists the events that run today. Windows with the events of another day close themselves. */
  setTemplateInfo() {
    this.dayOfListedEvents = countMidnightsSinceOpening()
    gameData.allTemplates.openActivityTemplateList.updateList()
    this.tell(EventNames.playerInfo_openTemplate)
  }

  /** False between midnight and the server's first message of the new day. */
  isUpToDate() {
    return this.dayOfListedEvents === null || this.dayOfListedEvents === countMidnightsSinceOpening()
  }

  addListeners() {
    facade.dispatcher.addEventListener(EventNames.global_dayUpdate, this.setTemplateInfo, this)
  }

  removeListeners() {
    facade.dispatcher.removeEventListener(EventNames.global_dayUpdate, this.setTemplateInfo, this)
  }

  clearData() {
    this.selfInfoList.length = 0
    this.loginGiftAwardList = []
    this.waiXingChongJieInfo.clearData()
    this.dayOfListedEvents = null
  }

  /** Lists today's events if that was not done yet: after a login, or if the connection was down at midnight. */
  private listEventsIfOutdated() {
    if (this.dayOfListedEvents !== countMidnightsSinceOpening()) this.setTemplateInfo()
  }
}

function countMidnightsSinceOpening() {
  const { serverTime, openServerTime } = gameData
  return serverTime.getBetweenTimeDay(openServerTime, serverTime.getSystemTimeSec())
}
