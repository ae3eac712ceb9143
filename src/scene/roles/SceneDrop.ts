import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import type { DropInfo } from '../models/DropInfo'
import { SceneObjectView } from './SceneObjectView'

// In pixels per tick, with y downwards
const START_SPEED = -18
const GRAVITY = 1

const START_SCALE = 0.2
const END_SCALE = 1.6
const GROWTH_PER_TICK = 0.1

// Degrees per tick
const MIN_SPIN = 10
const MAX_RANDOM_SPIN = 10

/** The view of a drop (an item on the ground). It flies up, spins and lands. */
export class SceneDrop extends SceneObjectView<DropInfo> {
  /** Height above the ground in map coordinates: negative while the drop is in the air. */
  private flightY = 0
  private speed = START_SPEED
  /** The rotation of the effect, in degrees. */
  private _currentR = 0
  /** The scale of the effect. */
  private _currentS = START_SCALE

  protected override createView() {
    this.createEffect(this.findEffect(), START_SCALE)
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    this.flightY += this.speed
    if (this.flightY >= 0) {
      this.land()
      return
    }
    this.speed += GRAVITY
    this._currentR += MIN_SPIN + Math.floor(Math.random() * MAX_RANDOM_SPIN)
    if (this._currentS < END_SCALE) this._currentS += GROWTH_PER_TICK
    this.updateEffect()
  }

  private land() {
    facade.ticker.removeTick(this.tick, this)
    this.flightY = 0
    this._currentR = 0
    this._currentS = END_SCALE
    this.updateEffect()
  }

  private updateEffect() {
    const { x, y } = this._info.getPos()
    this.showEffect?.move(x, y + this.flightY)
    this.showEffect?.setRotate(this._currentR)
    this.showEffect?.setScale(this._currentS)
  }

  private findEffect() {
    const { DROP_COPPER, DROP_XUNBAO_GOLD, DROP_OTHER } = gameData.allTemplates.effectTemplateList
    switch (this._info.itemTemplate?.categoryId) {
      case CategoryType.COPPER:
      case CategoryType.DIAOLUOCOPPER:
        return DROP_COPPER
      case CategoryType.XUNBAO_GOLD:
        return DROP_XUNBAO_GOLD
      default:
        return DROP_OTHER
    }
  }

  protected override isShowName() {
    return false
  }

  /**
   * A tap on a drop that the player cannot pick up, or that is already being picked up, goes to the ground below, so
   * that he can walk there.
   */
  override responseMouse() {
    return this._controller.sceneModule.pickupTester.canPickup(this._info)
  }

  override doMouseClick() {
    this._controller.sceneModule.sceneDropController.doDropClick(this)
  }

  override dispose() {
    facade.ticker.removeTick(this.tick, this)
    super.dispose()
  }
}
