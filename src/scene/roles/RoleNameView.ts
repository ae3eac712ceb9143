import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Node } from '../../engine/Node'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import { SceneHpBar } from './SceneHpBar'
import { SceneNameLabelView } from './SceneNameLabelView'

const BAR_LINE = 20

/** The name over a fighter, and below it his life while he fights somebody whom the player may attack. */
export class RoleNameView extends SceneNameLabelView {
  /**
   * Pictures stand in the layer of all names, so that they are drawn together. This node takes those of one fighter
   * there, moves them with him and away when he is hidden.
   */
  protected readonly stand = facade.displayFactory.newQVNode()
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
    if (!this.stand.parent) facade.layerManager.nameContainer.addChild(this.stand)
    this.moveHandler()
  }

  override hide() {
    super.hide()
    this.stand.removeFromParent()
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
    this.stand.dispose()
  }

  protected override updateLabels() {
    super.updateLabels()
    if (!this._hpBarDirty) return
    this._hpBarDirty = false
    this.updateBloodLabel()
  }

  /** Whoever had a bar once keeps its line free. */
  protected override updateLabelPos() {
    this._hpBar?.move(this._posX, this._posY)
    this._nameLabel?.setPosition(this._posX, this._posY + (this._hpBar ? BAR_LINE : 0))
  }

  private updateBloodLabel() {
    const { stateInfo, sceneModule } = this._roleInfo
    if (stateInfo.getIsFight() && sceneModule.attackTester.targetCanBeAttack(this._roleInfo, false)) {
      this._hpBar ??= new SceneHpBar(this._roleInfo, this.stand)
      this._hpBar.show()
    } else this._hpBar?.hide()
  }

  private stateUpdateHandler() {
    this._hpBarDirty = true
    this._posDirty = true
  }

  /** To whole pixels, as the view itself, or bar and name would tremble against each other. */
  private moveHandler() {
    const { x, y } = this._roleInfo.getPos()
    this.stand.setPosition(Math.ceil(x), -Math.ceil(y))
  }
}
