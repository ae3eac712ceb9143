import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'

const ICON_SIZE = 53
const TICKS_PER_PICTURE = 3

/** An animated emoji of the chat. */
export class FaceIcon extends QVNode {
  private readonly iconSprite = this.addOwn(new QVSprite())
  private faceFrames: readonly number[] = []
  private tickCount = 0

  constructor(scale = 1) {
    super()
    this.setContentSize(ICON_SIZE, ICON_SIZE)
    this.iconSprite.setAnchorPoint(0, 0)
    this.iconSprite.setScale(scale)
  }

  /** Frames from `faceInfo.faceList`: each number is the name of a picture. */
  setFaceData(frames: readonly number[]) {
    this.faceFrames = frames
    this.showFrame()
    this.eachFrame(this.tick)
  }

  tick() {
    if (++this.tickCount % TICKS_PER_PICTURE === 0) this.showFrame()
  }

  private showFrame() {
    const index = (this.tickCount / TICKS_PER_PICTURE) % this.faceFrames.length
    this.iconSprite.setFrame(`${this.faceFrames[index]}.png`)
  }
}
