/** The highlight moves fast for this many frames, and then slowly until it is on the drawn reward. */
const FAST_FRAMES = 120
// How many frames the highlight stays on a cell
const FAST_FRAMES_PER_CELL = 5
const SLOW_FRAMES_PER_CELL = 15

/** The result of a draw that was refused. */
const NO_REWARD = 0

/** The run of the highlight over the cells of a box, which ends on the drawn reward. */
export class BoxSpin {
  /** The index of the highlighted cell. */
  cellIndex = 0
  private framesPassed = 0
  /** The place of the drawn reward in the box. Null until the server has answered. */
  private drawnPlace: number | null = null

  /** Called each frame. Returns whether the highlight has moved to the next cell. */
  advance(cellCount: number) {
    this.framesPassed++
    const step = this.isFast ? FAST_FRAMES_PER_CELL : SLOW_FRAMES_PER_CELL
    if (this.framesPassed % step !== 0) return false
    this.cellIndex = (this.cellIndex + 1) % Math.max(1, cellCount)
    return true
  }

  setDrawnPlace(place: number) {
    this.drawnPlace = place
  }

  /** Called when the request has ended. Without a result the draw was refused. */
  endRequest() {
    this.drawnPlace ??= NO_REWARD
  }

  endsOn(place: number) {
    return place === this.drawnPlace
  }

  /** Whether the highlight can stop on the reward with this place. After a refused draw, it can stop anywhere. */
  canStopOn(place: number | undefined) {
    if (this.isFast || this.drawnPlace === null) return false
    return this.drawnPlace === NO_REWARD || this.drawnPlace === place
  }

  private get isFast() {
    return this.framesPassed < FAST_FRAMES
  }
}
