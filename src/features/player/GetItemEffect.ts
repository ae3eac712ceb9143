import { facade, gameData } from '../../core/roots'
import { IconPathType } from '../../data/IconPathType'
import { Sprite } from '../../engine/Sprite'

/** Gains of these types are first announced by another view. Their icons fly later, when that view is done. */
const DELAYED_GAIN_TYPES = [53, 56]
const SHOW_DELAY_TICKS = 180

const MAX_FLIGHT_TICKS = 100
const ICON_SCALE = 0.6
/** Position outside the screen where an icon waits until it starts to fly, in pixels. */
const OFF_SCREEN = -100
/** A flight ends at this distance from the left or the upper edge, in pixels. */
const EDGE_DISTANCE = 50

/** Flight time that passes with each tick. Speeds are in pixels per unit of flight time. */
const TIME_PER_TICK = 0.15
// The icon is accelerated towards the upper left corner.
const ACCELERATION_LEFT = 24
const ACCELERATION_UP = 15

const randomBetween = (min: number, max: number) => min + Math.random() * (max - min)

/** The icon of a gained item, which flies in a curve from the middle of the screen to the upper left corner. */
export class GetItemEffect {
  isOver = false
  private readonly icon = new Sprite()
  private readonly iconPath: string = ''
  private flownTicks = 0
  private ticksUntilShown: number

  // In pixels; y counts from the top.
  private x: number
  private y: number
  private vx: number
  private vy: number

  constructor([id, type]: readonly [id: number, type: number]) {
    const { winWidth, winHeight } = gameData
    this.x = winWidth / 2 + randomBetween(-50, 50)
    this.y = winHeight / 2 + randomBetween(-70, 70)
    // At first the icon flies to the lower right.
    this.vx = randomBetween(10, 30)
    this.vy = winHeight / 30 + randomBetween(-1.5, 1.5)
    this.ticksUntilShown = DELAYED_GAIN_TYPES.includes(type) ? SHOW_DELAY_TICKS : 0
    this.icon.retain()

    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    if (!template) {
      this.dispose()
      return
    }
    this.iconPath = facade.resPath.getIconPath(String(template.iconPath), IconPathType.item)
    facade.resourceManager.loadImageTo(this.icon, this.iconPath)
    this.icon.setScale(ICON_SCALE)
    this.icon.setPosition(OFF_SCREEN, OFF_SCREEN)
    if (this.ticksUntilShown === 0) this.show()
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    if (this.ticksUntilShown > 0) {
      this.ticksUntilShown--
      if (this.ticksUntilShown === 0) this.show()
      return
    }
    this.flownTicks++
    const hasArrived = this.x <= EDGE_DISTANCE || this.y <= EDGE_DISTANCE
    if (hasArrived || this.flownTicks >= MAX_FLIGHT_TICKS) this.dispose()
    else this.fly()
  }

  dispose() {
    if (this.isOver) return
    this.isOver = true
    facade.ticker.removeTick(this.tick, this)
    if (this.iconPath) facade.resourceManager.removeImageQuote(this.iconPath, this.icon)
    facade.displayFactory.release(this.icon)
  }

  private show() {
    facade.layerManager.topLayer.addChild(this.icon)
  }

  private fly() {
    this.vx -= TIME_PER_TICK * ACCELERATION_LEFT
    this.x += this.vx * TIME_PER_TICK
    this.vy -= TIME_PER_TICK * ACCELERATION_UP
    this.y += this.vy * TIME_PER_TICK
    this.icon.setPosition(this.x, gameData.winHeight - this.y)
    this.icon.visible = !facade.layerManager.hasQuestion
  }
}
