import { facade } from '../core/roots'

/** How far a treasure moves up and down, and how far in one frame, both in pixels. */
const HOVER_HEIGHT = 15
const HOVER_SPEED = 0.3

interface Effect {
  getSceneX(): number
  getSceneY(): number
  move(x: number, y: number): void
}

/** Lets a magic treasure (法宝) hover up and down beside its owner. */
export class FabaoFlyBehavior {
  private fabao: Effect | null = null
  private posX = 0
  private posY = 0
  private offsetX = 0
  private offsetY = 0
  private speedY = HOVER_SPEED

  /** Two treasures with different start offsets hover out of phase. */
  init(fabao: Effect, offsetX = 0, offsetY = 0) {
    this.fabao = fabao
    this.posX = fabao.getSceneX()
    this.posY = fabao.getSceneY()
    this.offsetX = offsetX
    this.offsetY = offsetY
    this.speedY = HOVER_SPEED
    facade.ticker.addTick(this.tick, this)
  }

  /** Sets the position around which the treasure hovers. */
  move(x: number, y: number) {
    this.posX = x
    this.posY = y
    this.updatePos()
  }

  tick() {
    this.offsetY += this.speedY
    if (this.offsetY >= HOVER_HEIGHT) this.speedY = -HOVER_SPEED
    else if (this.offsetY <= -HOVER_HEIGHT) this.speedY = HOVER_SPEED
    this.updatePos()
  }

  updatePos() {
    this.fabao?.move(this.posX + this.offsetX, this.posY + this.offsetY)
  }

  /** Does not dispose of the treasure's effect, which belongs to the caller. */
  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.fabao = null
  }
}
