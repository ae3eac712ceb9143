import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

const SIZE = 53
const TICKS_PER_STEP = 3

/** An animated face. */
export class FaceIcon extends QVNode {
  private readonly iconSprite = this.addOwn(new QVSprite())
  private faceFrames: readonly number[] = []
  private tickCount = 0

  constructor(scale = 1) {
    super()
    this.setContentSize(SIZE, SIZE)
    this.iconSprite.setAnchorPoint(0, 0)
    this.iconSprite.setScale(scale)
  }

  /** The numbers of its frames, as the face list has them. */
  setFaceData(frames: readonly number[]) {
    this.faceFrames = frames
    this.showFrame()
    this.eachFrame(this.tick)
  }

  tick() {
    if (++this.tickCount % TICKS_PER_STEP === 0) this.showFrame()
  }

  private showFrame() {
    const step = (this.tickCount / TICKS_PER_STEP) % this.faceFrames.length
    this.iconSprite.setFrame(`${this.faceFrames[step]}.png`)
  }
}
