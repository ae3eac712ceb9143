import { DirType } from './DirType'

/** The file endings of the pictures of one layer: those facing down, then those facing up. */
export type FrameSuffixes = readonly string[]

/** What the layers show at one moment, -1 for nothing. */
export type FrameRow = readonly (string | -1)[]

/** Depth of body, weapon, mount and wing, a row for each of the directions that `PlayerCharacterInfo` tells apart. */
export type LayerOrders = readonly (readonly number[])[]

const DIR_COUNT = 2

const DEFAULT_ORDERS: LayerOrders = [
  [1, 2, 0, 3],
  [1, 2, 0, 3],
  [3, 2, 0, 1],
  [3, 2, 0, 1],
]

/** One action of the sprite-sheet figures: which pictures its layers show, for how long, in which order. */
export class AnimaInfo {
  /** Pictures for each direction. */
  readonly frameCount: number
  /** What all layers show at one moment, prepared so that a playing figure allocates nothing. */
  private readonly rows: readonly FrameRow[]

  /**
   * While `unreplaceTime` ticks run, no other action may replace this one. Blows that follow each other each have one of
   * the strokes, told by the picture with which it begins.
   */
  constructor(
    readonly id: number,
    readonly frames: readonly (FrameSuffixes | null)[],
    readonly repeat = true,
    readonly framePlayCount = 2,
    readonly unreplaceTime = 0,
    readonly layerOrders = DEFAULT_ORDERS,
    readonly strokes: readonly number[] = [],
  ) {
    const total = frames[0]?.length ?? 0
    this.frameCount = total / DIR_COUNT
    this.rows = makeRows(frames, total)
  }

  /** One suffix for each layer, -1 for a layer that shows nothing. */
  getFrames(index: number, direction: number) {
    return this.rows[index + this.getDirOffset(direction)]!
  }

  /** Only the upper diagonals show the figure's back. */
  getDirOffset(direction: number) {
    return direction === DirType.leftTop || direction === DirType.rightTop ? this.frameCount : 0
  }
}

/** Pictures that are held share their row, so that a figure sees at once that nothing changes. */
function makeRows(frames: readonly (FrameSuffixes | null)[], total: number) {
  const rows: FrameRow[] = []
  for (let i = 0; i < total; i++) {
    const isHeld = i > 0 && frames.every(layer => layer?.[i] === layer?.[i - 1])
    rows.push(isHeld ? rows[i - 1]! : frames.map(layer => layer?.[i] ?? -1))
  }
  return rows
}
