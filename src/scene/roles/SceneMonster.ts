import { gameData } from '../../core/roots'
import type { MonsterInfo } from '../models/MonsterInfo'
import { FighterObjectView } from './FighterObjectView'

/** A value of `MonsterTemplateInfo.characterType`: the monster is drawn as an effect, without a figure. */
const EFFECT_ONLY = 2

/** The view of a monster, drawn as a figure or as an effect. */
export class SceneMonster extends FighterObjectView<MonsterInfo> {
  protected override createView() {
    const { template, characterInfo } = this._info
    if (characterInfo) this.createFigure(characterInfo, template?.face)
    else if (template?.characterType === EFFECT_ONLY) this.createEffect(template.figureId)
  }

  protected override getFigureTemplate() {
    return this._info.figureTemplate
  }

  /**
   * Ends the attack animation of a monster that starts to walk, as after a network delay. Otherwise it would slide
   * along in its attack pose.
   */
  protected override walkStartHandler() {
    this.character?.stopAttack()
    super.walkStartHandler()
  }

  // ---- name, shadow, ring

  /** Some monsters show their name only while they fight or are selected. */
  protected override isShowName() {
    const { template, stateInfo } = this._info
    return template?.isShowName === true || stateInfo.getIsFight() || this._info.isSelected()
  }

  protected override selectHandler() {
    super.selectHandler()
    this.updateName()
  }

  protected override getNameHeight() {
    return this.getEffectShownAsFigure()?.pHeight || super.getNameHeight()
  }

  protected override updateContentSize() {
    const effect = this.getEffectShownAsFigure()
    if (effect && effect.pWidth > 0 && effect.pHeight > 0) {
      this.setContentSize(effect.pWidth, effect.pHeight)
    } else super.updateContentSize()
  }

  private getEffectShownAsFigure() {
    const { template } = this._info
    if (template?.characterType !== EFFECT_ONLY) return undefined
    return gameData.allTemplates.effectTemplateList.getEffect(template.figureId)
  }

  protected override showShadow() {
    return this._info.template?.showShadow ?? true
  }

  protected override showSelectImg() {
    return true
  }

  protected override getSelectViewPath() {
    return 'ui_redBottom.png'
  }

  override doMouseClick() {
    this._controller.sceneModule.sceneMonsterController.doMonsterClick(this)
  }
}
