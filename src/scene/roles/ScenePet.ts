import { EventNames } from '../../data/EventNames'
import type { PetInfo } from '../models/PetInfo'
import { FighterObjectView } from './FighterObjectView'
import { SceneNameLabelView } from './SceneNameLabelView'

/** Shows a player's pet. */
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

  /** Left behind it runs, and does not glide along in the pose of its last bite. */
  protected override walkStartHandler() {
    this.character?.stopAttack()
    super.walkStartHandler()
  }

  /** It was raised to another stage, or looks like something else; the figure changes its pictures by itself. */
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
