import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

const OPAQUE = 255

/** A picture that fades out and in until it is disposed. */
export class OpacityEffect extends QVNode {
  private readonly icon = this.addOwn(new QVSprite())
  private currentOpacity = OPAQUE

  /** The speed is the change of opacity per frame, out of 255. */
  constructor(
    path: string,
    private speed: number,
  ) {
    super()
    this.icon.setFrame(path)
    this.eachFrame(this.tick)
  }

  tick() {
    this.currentOpacity = Math.min(OPAQUE, Math.max(0, this.currentOpacity + this.speed))
    if (this.currentOpacity === 0) this.speed = Math.abs(this.speed)
    else if (this.currentOpacity === OPAQUE) this.speed = -Math.abs(this.speed)
    this.icon.opacity = this.currentOpacity
  }

  move(x: number, y: number) {
    this.setPosition(x, y)
  }
}
