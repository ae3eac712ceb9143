import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'
import type { CopyMissionTemplateInfo, CopyTemplateInfo } from '../../data/templates/CopyTemplateList'

/** The tips that say why a player may not enter. */
const REFUSAL_TEXTS = {
  notFromHere: 'CopyTester.text1',
  rankTooLow: 'CopyTester.text3',
  itemsMissing: 'CopyTester.text4',
  noEntryLeft: 'CopyTester.text5',
}
/** Refuses without a tip. */
const SILENT_REFUSAL = ''

/** Checks whether the player may enter or sweep a copy, before asking the server. Mission indexes start at 0. */
export class CopyTester {
  /** Whether the player may enter. If not, a tip says why. */
  checkCopy(copyId: number, missionIndex: number) {
    const refusal = this.findRefusal(copyId, missionIndex)
    if (refusal) facade.tipsManager.quickTip.show(refusal)
    return refusal === null
  }

  enterCopy(copyId: number, missionIndex: number) {
    if (!this.checkCopy(copyId, missionIndex)) return
    console.log('发送进入副本', copyId, missionIndex)
    facade.copyMessageSender.sendEnterCopy(copyId, missionIndex)
  }

  /** Takes the rewards of a copy without playing it. */
  sweepCopy(copyId: number, missionIndex: number) {
    if (!this.checkCopy(copyId, missionIndex)) return
    console.log('发送扫荡副本', copyId, missionIndex)
    facade.copyMessageSender.sendSweepCopy(copyId, missionIndex)
  }

  exitCopy() {
    console.log('发送退出副本')
    facade.copyMessageSender.sendExitCopy()
  }

  /** Makes a callback for a delayed exit from the current copy. It does nothing once the player is elsewhere. */
  makeExitCallback() {
    const { copyInfo } = gameData
    const { entryCount } = copyInfo
    return () => {
      if (copyInfo.currentId > 0 && copyInfo.entryCount === entryCount) this.exitCopy()
    }
  }

  /** Whether the copy is open now. Its opening and closing times are included. */
  checkTime(copyId: number) {
    const event = this.getActivityInfo(copyId)
    if (!event) return true
    const { serverTime } = gameData
    const now = serverTime.getZeroPassTime()
    const isToday = event.day.includes(serverTime.getWeekDay())
    return isToday && now >= event.startTime && now <= event.endTime
  }

  /**
   * The timed event that sets the copy's opening hours, if there is one. If a copy has two events a day, the result is
   * the first one that is not over.
   */
  getActivityInfo(copyId: number) {
    const { copyTemplateList, timingActivityTemplateList } = gameData.allTemplates
    const events = copyTemplateList.listEvents(copyId).map(id => timingActivityTemplateList.getInfo(id))
    if (events.length === 1) return events[0]
    const now = gameData.serverTime.getZeroPassTime()
    return events.find(event => event && now <= event.endTime)
  }

  /** The text of a tip that says why the player may not enter; null if he may. */
  private findRefusal(copyId: number, missionIndex: number) {
    const { copyTemplateList, mapTemplateList } = gameData.allTemplates
    const isInCopy = gameData.copyInfo.currentId > 0
    const canEnterFromHere = !isInCopy && mapTemplateList.canToCopy(gameData.currentMapId)
    if (!canEnterFromHere) return getText(REFUSAL_TEXTS.notFromHere)
    const copy = copyTemplateList.getCopy(copyId)
    const mission = copy?.missions[missionIndex]
    if (!mission) return SILENT_REFUSAL
    const missingRequirement = findMissingRequirement(mission)
    if (missingRequirement !== null) return missingRequirement
    if (!hasEntryLeft(copy)) return getText(REFUSAL_TEXTS.noEntryLeft)
    // Only the server knows whether the people's boss (全民征伐) can be fought now.
    const isLeftToServer = copyId === copyTemplateList.QMZF_COPYID
    const isOpen = isLeftToServer || this.checkTime(copyId)
    return isOpen ? null : '活动尚未开启'
  }
}

/** What the player lacks for a mission: his level, his immortal rank or an item. Null if he lacks nothing. */
function findMissingRequirement({ needLevel, needXianwei, needItems }: CopyMissionTemplateInfo) {
  const { itemInfoList, selfPlayerInfo } = gameData
  if (!selfPlayerInfo) return SILENT_REFUSAL
  if (selfPlayerInfo.level < needLevel) return `${needLevel}级可进入`
  if (selfPlayerInfo.xianwei < needXianwei) {
    return getText(REFUSAL_TEXTS.rankTooLow, NameType.getXianweiName(needXianwei))
  }
  const hasItems = needItems.every(([id, count]) => itemInfoList.getCountByTempId(id!) >= count!)
  return hasItems ? null : getText(REFUSAL_TEXTS.itemsMissing)
}

/** The sky tower and the war of kings can be entered as often as the player likes. */
function hasEntryLeft({ id, dayTimes }: CopyTemplateInfo) {
  const { TONGTIAN_COPYID, WANGZHE_COPYID } = gameData.allTemplates.copyTemplateList
  const isUnlimited = id === TONGTIAN_COPYID || id === WANGZHE_COPYID
  const entries = gameData.statInfo.statCopyList.get(id)
  return isUnlimited || !entries || entries.currentEnterCount < dayTimes
}
