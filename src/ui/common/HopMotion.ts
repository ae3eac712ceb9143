/** The icon turns back when it is lifted higher than this, in points. */
const HOP_HEIGHT = 6
/** The icon hops twice, and turns at the top and at the bottom of each hop. */
const TURNS_BEFORE_REST = 4
/** The icon moves by one point in this many frames. */
const FRAMES_PER_POINT = 2

/** The movement of an icon that draws attention: it rests, hops twice, and rests again. */
export class HopMotion {
  /** How far the icon is lifted, in points. */
  height = 0
  private direction: 1 | -1 = 1
  /** How many times the icon has turned since the last rest. */
  private turnCount = 0
  /** Frames since the last rest began. */
  private frameCount = 0

  constructor(
    public restFrames = 0,
    /** Called when the icon turns, with true if a rest begins. */
    private readonly onTurn?: (startsResting: boolean) => unknown,
  ) {}

  /** Called once a frame. Returns whether the height has changed. */
  tick() {
    this.frameCount++
    const isResting = this.frameCount < this.restFrames
    if (isResting || this.frameCount % FRAMES_PER_POINT !== 0) return false
    this.height += this.direction
    if (this.height < 0 || this.height > HOP_HEIGHT) this.reverseDirection()
    return true
  }

  private reverseDirection() {
    this.direction = this.direction === 1 ? -1 : 1
    this.turnCount++
    const startsResting = this.turnCount === TURNS_BEFORE_REST
    if (startsResting) {
      this.turnCount = 0
      this.frameCount = 0
    }
    this.onTurn?.(startsResting)
  }
}
