import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { QVNode } from '../../ui/widgets/QVNode'

/** The large window closes with the day whose offers it shows. */
export function closeWindowWithDay(panel: QVNode) {
  panel.follow(gameData.openInfo, EventNames.playerInfo_openTemplate, closeWindow)
}

export function closeWindow() {
  facade.layerManager.uiPanelContainer?.close()
}
