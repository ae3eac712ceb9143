import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

/** A picture that rotates until it is disposed. */
export class RotationEffect extends QVNode {
  private readonly icon = this.addOwn(new QVSprite())
  private tickCount = 0

  /** The speed is in degrees per frame. */
  constructor(
    path: string,
    private readonly speed: number,
  ) {
    super()
    this.icon.setFrame(path)
    this.eachFrame(this.tick)
  }

  tick() {
    this.icon.rotation = ++this.tickCount * this.speed
  }

  move(x: number, y: number) {
    this.setPosition(x, y)
  }
}
