import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import type { DropInfo } from '../models/DropInfo'
import { SceneObjectView } from './SceneObjectView'

const START_SPEED = -18
const START_SCALE = 0.2
const END_SCALE = 1.6

/** The view of a drop (an item on the ground). It flies up, spins and lands. */
export class SceneDrop extends SceneObjectView<DropInfo> {
  /** Height above the ground in map coordinates: negative while the drop is in the air. */
  private flightY = 0
  private speed = START_SPEED
  private _currentR = 0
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
    this.speed++
    this._currentR += 10 + Math.floor(Math.random() * 10)
    if (this._currentS < END_SCALE) this._currentS += 0.1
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

  /** Drops that the player cannot pick up, or is about to, ignore taps, so that he can walk there. */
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
