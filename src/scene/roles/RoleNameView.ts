import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import { SceneHpBar } from './SceneHpBar'
import { SceneNameLabelView } from './SceneNameLabelView'

const HP_BAR_LINE_HEIGHT = 20

/** The name over a fighter. While he fights, an HP bar stands below it if the player can attack him. */
export class RoleNameView extends SceneNameLabelView {
  /**
   * Holds the fighter's icons and HP bar, and moves with him. The icons of all fighters lie in one layer, so that they
   * are drawn together.
   */
  protected readonly iconContainer = facade.displayFactory.newQVNode()
  protected _hpBar: SceneHpBar | null = null
  private _hpBarDirty = true

  constructor(
    protected override readonly _roleInfo: FighterObjectInfo,
    container: Node,
  ) {
    super(_roleInfo, container)
    _roleInfo.addEventListener(EventNames.playerInfo_move, this.moveHandler, this)
    _roleInfo.stateInfo.addEventListener(EventNames.playerInfo_stateUpdate, this.stateUpdateHandler, this)
  }

  override show() {
    super.show()
    if (!this.iconContainer.parent) facade.layerManager.nameContainer.addChild(this.iconContainer)
    this.moveHandler()
  }

  override hide() {
    super.hide()
    this.iconContainer.removeFromParent()
  }

  override dispose() {
    super.dispose()
    this._roleInfo.removeEventListener(EventNames.playerInfo_move, this.moveHandler, this)
    this._roleInfo.stateInfo.removeEventListener(
      EventNames.playerInfo_stateUpdate,
      this.stateUpdateHandler,
      this,
    )
    this._hpBar?.dispose()
    this._hpBar = null
    this.iconContainer.dispose()
  }

  protected override updateLabels() {
    super.updateLabels()
    if (!this._hpBarDirty) return
    this._hpBarDirty = false
    this.updateBloodLabel()
  }

  /** An HP bar that is hidden again keeps its space. */
  protected override updateLabelPos() {
    this._hpBar?.move(this._posX, this._posY)
    this._nameLabel?.setPosition(this._posX, this._posY + (this._hpBar ? HP_BAR_LINE_HEIGHT : 0))
  }

  private updateBloodLabel() {
    const { stateInfo, sceneModule } = this._roleInfo
    if (stateInfo.getIsFight() && sceneModule.attackTester.targetCanBeAttack(this._roleInfo, false)) {
      this._hpBar ??= new SceneHpBar(this._roleInfo, this.iconContainer)
      this._hpBar.show()
    } else this._hpBar?.hide()
  }

  private stateUpdateHandler() {
    this._hpBarDirty = true
    this._posDirty = true
  }

  /** Rounded like the view's own position; otherwise HP bar and name would jitter against each other. */
  private moveHandler() {
    const { x, y } = this._roleInfo.getPos()
    this.iconContainer.setPosition(Math.ceil(x), -Math.ceil(y))
  }
}
