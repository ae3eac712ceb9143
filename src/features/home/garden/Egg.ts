import { QVSprite } from '../../../ui/widgets/QVSprite'

const PLACE = { x: 135, y: 369 }
/** The egg's animation: the pause in frames, the number of hops after it, and their height in points. */
const REST = 180
const HOPS = 2
const HEIGHT = 8
const FRAMES_A_POINT = 2
const HOP = 2 * HEIGHT * FRAMES_A_POINT

/** The egg of the pet. It hops now and then. */
export class Egg extends QVSprite {
  private frame = 0

  constructor() {
    super()
    this.showPicture(this, 'outPic/home_egg.png')
    this.setPosition(PLACE.x, PLACE.y)
    this.eachFrame(this.eggTick)
  }

  private eggTick() {
    this.frame = (this.frame + 1) % (REST + HOPS * HOP)
    const way = (Math.max(0, this.frame - REST) % HOP) / FRAMES_A_POINT
    this.y = PLACE.y + Math.floor(HEIGHT - Math.abs(HEIGHT - way))
  }
}
