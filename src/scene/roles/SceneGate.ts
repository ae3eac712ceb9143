import { facade, gameData } from '../../core/roots'
import type { BatchEffect } from '../../render/BatchEffect'
import type { GateInfo } from '../models/GateInfo'
import { SceneObjectView } from './SceneObjectView'

const NAME_HEIGHT = 120

/** Shows a passage to another map, under the name of where it leads. */
export class SceneGate extends SceneObjectView<GateInfo> {
  private portal: BatchEffect | null = null

  protected override createView() {
    const { gate } = gameData.allTemplates.effectTemplateList
    this.portal = facade.effectManager.setEffect(gate, true, null, this, false)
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
