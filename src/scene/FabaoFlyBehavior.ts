import { facade } from '../core/roots'

/** How far up and down the treasure bobs, and by how much in a frame. */
const REACH = 15
const STEP = 0.3

interface Effect {
  getSceneX(): number
  getSceneY(): number
  move(x: number, y: number): void
}

/** Lets a treasure hover beside its owner, up and down without end. */
export class FabaoFlyBehavior {
  private fabao: Effect | null = null
  private posX = 0
  private posY = 0
  private offsetX = 0
  private offsetY = 0
  private step = STEP

  /** Two treasures that start apart don't move as one. */
  init(fabao: Effect, offsetX = 0, offsetY = 0) {
    this.fabao = fabao
    this.posX = fabao.getSceneX()
    this.posY = fabao.getSceneY()
    this.offsetX = offsetX
    this.offsetY = offsetY
    this.step = STEP
    facade.ticker.addTick(this.tick, this)
  }

  /** The place around which it hovers. */
  move(x: number, y: number) {
    this.posX = x
    this.posY = y
    this.updatePos()
  }

  tick() {
    this.offsetY += this.step
    if (this.offsetY >= REACH) this.step = -STEP
    else if (this.offsetY <= -REACH) this.step = STEP
    this.updatePos()
  }

  updatePos() {
    this.fabao?.move(this.posX + this.offsetX, this.posY + this.offsetY)
  }

  /** The treasure itself belongs to its owner. */
  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.fabao = null
  }
}
