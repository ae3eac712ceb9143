import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { TabMaker } from '../../ui/layers/TabController'
import type { QVNode } from '../../ui/widgets/QVNode'

/**
 * Makes a tab whose offers are valid for one day: the window closes at midnight. It cannot be opened again until the
 * server has sent the new day, since the client only knows yesterday's prices.
 */
export function closeAtMidnight(makePanel: TabMaker): TabMaker {
  return (page, data) => {
    if (!gameData.openInfo.isUpToDate()) {
      facade.tipsManager.quickTip.show('请稍候')
      closeWindow()
      return null
    }
    const panel = makePanel(page, data)
    if (panel) closeWindowAfterToday(panel)
    return panel
  }
}

/** The window closes at midnight, or as soon as the events of another day are listed. */
function closeWindowAfterToday(panel: QVNode) {
  const { openInfo, serverTime } = gameData
  panel.follow(openInfo, EventNames.playerInfo_openTemplate, closeWindow)
  panel.countDown(null, serverTime.getSecondsLeftToday(), { onEnd: closeWindow })
}

export function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}
