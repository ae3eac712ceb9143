import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { NameType } from '../../data/NameType'

/** Checks on the client before it asks the server to enter or sweep a copy. Mission indexes start at 0. */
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
    const activity = this.getActivityInfo(copyId)
    if (!activity) return true
    const { serverTime } = gameData
    const time = serverTime.getZeroPassTime()
    return (
      activity.day.includes(serverTime.getWeekDay()) && time >= activity.startTime && time <= activity.endTime
    )
  }

  /** The timed event that sets the copy's opening hours, if there is one. Of two, the first that is not over today. */
  getActivityInfo(copyId: number) {
    const { copyTemplateList, timingActivityTemplateList } = gameData.allTemplates
    const activities = copyTemplateList.listEvents(copyId).map(id => timingActivityTemplateList.getInfo(id))
    if (activities.length === 1) return activities[0]
    const time = gameData.serverTime.getZeroPassTime()
    return activities.find(activity => activity && time <= activity.endTime)
  }

  /** Why the player may not enter, or null if he may. An empty text refuses without a tip. */
  private findRefusal(copyId: number, missionIndex: number) {
    const { copyTemplateList, mapTemplateList } = gameData.allTemplates
    const { currentMapId, copyInfo, itemInfoList, selfPlayerInfo, statInfo } = gameData
    if (copyInfo.currentId > 0 || !mapTemplateList.canToCopy(currentMapId)) return getText('CopyTester.text1')
    const copy = copyTemplateList.getCopy(copyId)
    const mission = copy?.missions[missionIndex]
    if (!mission || !selfPlayerInfo) return ''
    const { needLevel, needXianwei, needItems } = mission
    if (selfPlayerInfo.level < needLevel) return `${needLevel}级可进入`
    if (selfPlayerInfo.xianwei < needXianwei) {
      return getText('CopyTester.text3', NameType.getXianweiName(needXianwei))
    }
    if (needItems.some(([id, count]) => itemInfoList.getCountByTempId(id!) < count!)) {
      return getText('CopyTester.text4')
    }
    const entries = statInfo.statCopyList.get(copyId)
    const { TONGTIAN_COPYID, WANGZHE_COPYID, QMZF_COPYID } = copyTemplateList
    const isCounted = copyId !== TONGTIAN_COPYID && copyId !== WANGZHE_COPYID
    if (isCounted && entries && entries.currentEnterCount >= copy.dayTimes) return getText('CopyTester.text5')
    return copyId === QMZF_COPYID || this.checkTime(copyId) ? null : '活动尚未开启'
  }
}
