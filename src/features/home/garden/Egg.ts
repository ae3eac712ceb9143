import { QVSprite } from '../../../ui/widgets/QVSprite'

const POSITION = { x: 135, y: 369 }
const REST_FRAMES_BEFORE_HOPS = 180
const HOPS_AFTER_REST = 2
/** In points. */
const HOP_HEIGHT = 8
/** The egg moves by one point in this many frames. */
const FRAMES_PER_POINT = 2
/** Duration of a hop, up and down again. */
const HOP_FRAMES = 2 * HOP_HEIGHT * FRAMES_PER_POINT

/** The egg of the pet. It hops now and then. */
export class Egg extends QVSprite {
  /** Frames since the last rest began. */
  private frame = 0

  constructor() {
    super()
    this.showPicture(this, 'outPic/home_egg.png')
    this.setPosition(POSITION.x, POSITION.y)
    this.eachFrame(this.eggTick)
  }

  private eggTick() {
    this.frame = (this.frame + 1) % (REST_FRAMES_BEFORE_HOPS + HOPS_AFTER_REST * HOP_FRAMES)
    const framesAfterRest = Math.max(0, this.frame - REST_FRAMES_BEFORE_HOPS)
    const pointsMoved = (framesAfterRest % HOP_FRAMES) / FRAMES_PER_POINT
    const isRising = pointsMoved <= HOP_HEIGHT
    const height = isRising ? pointsMoved : 2 * HOP_HEIGHT - pointsMoved
    this.y = POSITION.y + Math.floor(height)
  }
}
