import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SceneModule } from '../../scene/SceneModule'
import { NumberPanel } from '../../ui/common/NumberPanel'
import type { QVPanel } from '../../ui/widgets/QVPanel'
import { RelivePanel } from './RelivePanel'
import { WorldMapPanel } from './WorldMapPanel'

/** The panels that belong to the world: there is never a second one of a kind. */
export class ScenePanelController {
  private relivePanel: RelivePanel | null = null
  private worldMapPanel: WorldMapPanel | null = null
  private numberPanel: NumberPanel | null = null

  constructor(readonly sceneModule: SceneModule) {}

  init() {
    const { dispatcher } = facade
    dispatcher.addEventListener(EventNames.global_panelClose, this.panelClose, this)
    dispatcher.addEventListener(EventNames.common_showNumberPanel, this.showNumberPanel, this)
  }

  /** Another map: what must not stay open closes by itself. */
  clear() {}

  /** The player logs out, which closes all panels. */
  clearData() {}

  /** The own player has died. One copy brings him back without asking. */
  showRelivePanel() {
    if (!gameData.allTemplates.copyTemplateList.isShowRelivePanel(gameData.copyInfo.currentId)) return
    if (this.relivePanel) return
    this.relivePanel = new RelivePanel(this)
    facade.layerManager.showPanel(this.relivePanel)
  }

  hideRelivePanel() {
    this.relivePanel?.dispose()
  }

  showWorldMapPanel() {
    this.worldMapPanel ??= new WorldMapPanel()
    facade.layerManager.showPanel(this.worldMapPanel)
  }

  /** Comes with the card of the city's king. */
  showCityKingPanel?(): void

  /** What the keypad is made of, in its order. */
  showNumberPanel({ data }: GameEvent<ConstructorParameters<typeof NumberPanel>>) {
    if (this.numberPanel || !data) return
    this.numberPanel = new NumberPanel(...data)
    facade.layerManager.showPanel(this.numberPanel)
  }

  /** Panels close by themselves, too. The next request makes a new one. */
  panelClose({ data: panel }: GameEvent<QVPanel>) {
    if (this.relivePanel === panel) this.relivePanel = null
    if (this.worldMapPanel === panel) this.worldMapPanel = null
    if (this.numberPanel === panel) this.numberPanel = null
  }
}
