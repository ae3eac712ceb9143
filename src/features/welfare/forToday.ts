import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TabMaker } from '../../ui/layers/TabController'

/**
 * The large window closes with the day whose offers it shows. Between midnight and the server's news of the new day it
 * stays closed, since all that is known are yesterday's prices.
 */
export function forToday(make: TabMaker): TabMaker {
  return (page, data) => {
    const { openInfo, serverTime } = gameData
    if (!openInfo.isOfToday()) {
      facade.tipsManager.quickTip.show('请稍候')
      closeWindow()
      return null
    }
    const panel = make(page, data)
    if (!panel) return null
    panel.follow(openInfo, EventNames.playerInfo_openTemplate, closeWindow)
    panel.countDown(null, serverTime.secondsOfDay - serverTime.getZeroPassTime(), { onEnd: closeWindow })
    return panel
  }
}

export function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}
