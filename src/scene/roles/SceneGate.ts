import { facade, gameData } from '../../core/roots'
import type { BatchEffect } from '../../render/BatchEffect'
import type { GateInfo } from '../models/GateInfo'
import { SceneObjectView } from './SceneObjectView'

const NAME_HEIGHT = 120

/** The view of a gate to another map, with that map's name over it. */
export class SceneGate extends SceneObjectView<GateInfo> {
  private portal: BatchEffect | null = null

  protected override createView() {
    const { gate } = gameData.allTemplates.effectTemplateList
    this.portal = facade.effectManager.make(gate, { isOnMap: true, autoDispose: false })
    this.portal?.addTo(this).play()
  }

  protected override getNameHeight() {
    return NAME_HEIGHT
  }

  override doMouseClick() {
    this._controller.sceneModule.sceneGateController.gateClick(this)
  }

  override dispose() {
    this.portal?.dispose()
    super.dispose()
  }
}
