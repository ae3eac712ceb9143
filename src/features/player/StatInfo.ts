import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { onlineAwardReply } from '../welfare/openMessages'
import { ReturnGiftInfo } from '../welfare/ReturnGiftInfo'
import { StatCopyItem } from './StatCopyItem'
import { StatShopItem } from './StatShopItem'

/** An item that a panel shows as a reward, with its strengthening level and quality. */
export type AwardItem = [templateId: number, count: number, qhLevel: number, quality: number]

/** Counters of the local player: entries to copies, purchases of limited shop items, and rewards that were claimed. */
export class StatInfo extends EventDispatcher {
  /** When the next reward for staying online is ready, in server seconds; -1 when none is left, 0 if unknown. */
  onlineAward_time = 0
  onlineAward_items: AwardItem[] = []
  readonly statCopyList = new Map<number, StatCopyItem>()
  readonly statShopItemList = new Map<number, StatShopItem>()
  /** The ids of the VIP rewards that were claimed. */
  readonly vipGetAwardList = new Set<number>()
  readonly returnGiftInfo = new ReturnGiftInfo()
  /** The state of the gift for downloading an extension pack (扩展); 0 while it can be claimed. */
  kuozhanGiftState = 0
  /** The state of the welcome gift for new players; 2 while it waits to be claimed. */
  welcomeState: number | null = null
  /** How often the player has worshipped the city king (膜拜) today. */
  mobaiCount = 0

  onlineAwardUpdate(data: ByteArray) {
    const { time, items } = onlineAwardReply.read(data)
    this.onlineAward_time = time
    this.onlineAward_items = items
    this.tell(EventNames.stat_online_update)
  }

  // ---- shop items with a purchase limit

  /** Sets how many were bought. Returns whether the item is new in the list. */
  addShopItem(shopItemId: number, count: number) {
    const known = this.statShopItemList.get(shopItemId)
    const item = known ?? new StatShopItem(shopItemId)
    this.statShopItemList.set(shopItemId, item)
    item.init(count)
    return !known
  }

  getShopItem(shopItemId: number) {
    return this.statShopItemList.get(shopItemId)
  }

  shopItemListUpdate(newShopItemIds: readonly number[]) {
    this.tell(EventNames.stat_shopList_update, newShopItemIds)
  }

  // ---- copies

  initCopyList(bytes: ByteArray) {
    const count = bytes.readInt()
    console.log('副本统计数据更新', count)
    for (let i = 0; i < count; i++) {
      const copyId = bytes.readInt()
      this.getCopyInfo(copyId).init(copyId, bytes)
    }
    this.tell(EventNames.stat_copyStat_update)
  }

  /** In some copies, used entries are restored a certain time after the first one. */
  addCopyEnterCount(id: number, count: number) {
    const copy = this.getCopyInfo(id)
    const isFirstEntry = copy.currentEnterCount === 0
    const recoverySeconds = getEntryRecoverySeconds(id)
    if (isFirstEntry && recoverySeconds > 0) {
      copy.lastRevertTime = gameData.serverTime.getSystemTimeSec() + recoverySeconds
    }
    copy.currentEnterCount += count
    this.tell(EventNames.stat_copyEnter_update, id)
  }

  setCopyEnterCount(id: number, count: number, time: number) {
    console.log('#setCopyEnterCount', id, count, time)
    const copy = this.getCopyInfo(id)
    copy.currentEnterCount = count
    copy.lastRevertTime = time
    this.tell(EventNames.stat_copyEnter_update, id)
  }

  setCopyReset(id: number, resetNum: number) {
    console.log('#setCopyReset', id, resetNum)
    this.getCopyInfo(id).resetNum = resetNum
    this.tell(EventNames.stat_copyReset_update, id)
  }

  setCopyMission(id: number, maxMission: number, todayMaxMission: number) {
    console.log('#setCopyMission', id, maxMission, todayMaxMission)
    const copy = this.getCopyInfo(id)
    copy.maxMission = maxMission
    copy.todayMaxMission = todayMaxMission
    this.tell(EventNames.stat_copyMission_update, id)
  }

  /** How often the player has entered the copy today. */
  countEntries(copyId: number) {
    return this.statCopyList.get(copyId)?.currentEnterCount ?? 0
  }

  /** How often the player can still enter the copy today. */
  countEntriesLeft(copyId: number) {
    const copy = gameData.allTemplates.copyTemplateList.getCopy(copyId)
    return (copy?.dayTimes ?? 0) - this.countEntries(copyId)
  }

  /** Creates the counters of a copy when they are first asked for. */
  getCopyInfo(copyId: number) {
    let copy = this.statCopyList.get(copyId)
    if (!copy) {
      copy = new StatCopyItem()
      copy.copyId = copyId
      this.statCopyList.set(copyId, copy)
    }
    return copy
  }

  // ---- rewards

  /** Reads which VIP rewards were claimed. */
  getVipAwardInfo(bytes: ByteArray) {
    for (let left = bytes.readUByte(); left > 0; left--) this.vipGetAwardList.add(bytes.readShort())
    this.tell(EventNames.vip_awardUpdate)
  }

  /** Reads the gifts for players who return after a long absence. */
  getReturnGiftInfo(bytes: ByteArray) {
    this.returnGiftInfo.readFrom(bytes)
    this.tell(EventNames.returnGiftInfo)
  }

  /** Sets the state of the gift for downloading an extension pack. */
  setKuozhanGiftInfo(state: number) {
    if (this.kuozhanGiftState === state) return
    this.kuozhanGiftState = state
    facade.dispatcher.tell(EventNames.kuozhanUpdate)
  }

  setWelcomeState(data: ByteArray) {
    this.welcomeState = data.readUByte()
  }

  clearData() {
    this.onlineAward_time = 0
    this.onlineAward_items = []
    this.statCopyList.clear()
    for (const item of this.statShopItemList.values()) item.dispose()
    this.statShopItemList.clear()
    this.vipGetAwardList.clear()
    this.returnGiftInfo.clearData()
    this.kuozhanGiftState = 0
    this.mobaiCount = 0
    this.welcomeState = null
  }
}

/** How long used entries take to be restored, in seconds; 0 for a copy whose entries are restored every day. */
function getEntryRecoverySeconds(copyId: number) {
  const { copyTemplateList } = gameData.allTemplates
  if (copyTemplateList.WORLDBOSSPERSON_IDLIST.includes(copyId)) return copyTemplateList.COPYPERSONBOSSREST_CD
  return copyId === copyTemplateList.XIUXIAN_COPYID ? copyTemplateList.COPYXIUXIANRESET_CD : 0
}
