import { EventNames } from '../../data/EventNames'
import type { PetInfo } from '../models/PetInfo'
import { FighterObjectView } from './FighterObjectView'
import { SceneNameLabelView } from './SceneNameLabelView'

/** The view of a player's pet. */
export class ScenePet extends FighterObjectView<PetInfo> {
  protected override createView() {
    const { characterInfo } = this._info
    if (characterInfo) this.createFigure(characterInfo)
  }

  protected override getFigureTemplate() {
    return this._info.figureTemplate
  }

  protected override createNameLabel() {
    return new SceneNameLabelView(this._info, this)
  }

  protected override getNameHeight() {
    return this._info.characterInfo?.getFigureHeight() ?? super.getNameHeight()
  }

  /** Ends the attack animation; otherwise the pet would slide along in its attack pose. */
  protected override walkStartHandler() {
    this.character?.stopAttack()
    super.walkStartHandler()
  }

  /** Called when the pet has another stage or fashion. Its figure loads the new pictures by itself. */
  protected petUpdateHandler() {
    this._nameView?.setNameDirty()
    this.updateName()
    this.scaleValueUpdate()
    this.updateCharacterPos()
  }

  protected override addListeners() {
    super.addListeners()
    this._info.addEventListener(EventNames.sceneInfo_petUpdate, this.petUpdateHandler, this)
  }

  protected override removeListeners() {
    super.removeListeners()
    this._info.removeEventListener(EventNames.sceneInfo_petUpdate, this.petUpdateHandler, this)
  }
}
