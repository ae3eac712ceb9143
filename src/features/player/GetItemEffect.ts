import { facade, gameData } from '../../core/roots'
import { IconPathType } from '../../data/IconPathType'
import { Sprite } from '../../engine/Sprite'

/** Gains that something else announces first: their icon comes when that is over. */
const LATE_GAINS = [53, 56]
const LATE_TICKS = 180

const LIFE = 100
const ICON_SCALE = 0.6
/** A flight ends this near to the left or the upper edge. */
const EDGE = 50

/** How much time a tick is, and what pulls the icon to the upper left corner meanwhile. */
const STEP = 0.15
const PULL_X = 24
const PULL_Y = 15

/** The icon of a gained item: it drifts from the middle of the screen, turns, and is flung into the corner. */
export class GetItemEffect {
  isOver = false
  private readonly icon = new Sprite()
  private readonly path: string = ''
  private currentTick = 0
  private addTick: number

  // In pixels; y counts from the top.
  private x: number
  private y: number
  private vx: number
  private vy: number

  constructor([id, type]: readonly [id: number, type: number]) {
    const { winWidth, winHeight } = gameData
    this.x = winWidth * 0.5 + Math.random() * 100 - 50
    this.y = winHeight * 0.5 + Math.random() * 140 - 70
    this.vx = Math.random() * 20 + 10
    this.vy = winHeight / 30 + Math.random() * 3 - 1.5
    this.addTick = LATE_GAINS.includes(type) ? LATE_TICKS : 0
    this.icon.retain()

    const template = gameData.allTemplates.itemTemplateList.getItem(id)
    if (!template) {
      this.dispose()
      return
    }
    this.path = facade.resPath.getIconPath(String(template.iconPath), IconPathType.item)
    facade.resourceManager.loadImageTo(this.icon, this.path)
    this.icon.setScale(ICON_SCALE)
    this.icon.setPosition(-100, -100)
    if (this.addTick === 0) this.show()
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    if (this.addTick > 0) {
      if (--this.addTick === 0) this.show()
      return
    }
    if (++this.currentTick >= LIFE || this.x <= EDGE || this.y <= EDGE) {
      this.dispose()
      return
    }
    this.vx -= STEP * PULL_X
    this.x += this.vx * STEP
    this.vy -= STEP * PULL_Y
    this.y += this.vy * STEP
    this.icon.setPosition(this.x, gameData.winHeight - this.y)
    this.icon.visible = !facade.layerManager.isAsking
  }

  dispose() {
    if (this.isOver) return
    this.isOver = true
    facade.ticker.removeTick(this.tick, this)
    if (this.path) facade.resourceManager.removeImageQuote(this.path, this.icon)
    facade.displayFactory.release(this.icon)
  }

  private show() {
    facade.layerManager.topLayer.addChild(this.icon)
  }
}
