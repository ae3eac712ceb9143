import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TabMaker } from '../../ui/layers/TabController'

/**
 * Makes a tab whose offers are valid for one day: the window closes at midnight. It cannot be opened again until the
 * server has sent the new day, since the client only knows yesterday's prices.
 */
export function closeAtMidnight(make: TabMaker): TabMaker {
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
    panel.countDown(null, serverTime.getSecondsLeftToday(), { onEnd: closeWindow })
    return panel
  }
}

export function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}
