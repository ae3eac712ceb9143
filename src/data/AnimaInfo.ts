import { DirType } from './DirType'

/**
 * The frames of one layer, such as the body or the weapon, as the endings of their file names. Frames that face down
 * come first, then those that face up.
 */
export type FrameSuffixes = readonly string[]

/** The frame of each layer at one moment; -1 if the layer shows nothing. */
export type FrameRow = readonly (string | -1)[]

/** The z-orders of body, weapon, mount and wing: a row each for facing left up, right up, left down and right down. */
export type LayerOrders = readonly (readonly number[])[]

/** Each animation is drawn twice: facing down and facing up. */
const DIR_COUNT = 2

export const DEFAULT_LAYER_ORDERS: LayerOrders = [
  [1, 2, 0, 3],
  [1, 2, 0, 3],
  [3, 2, 0, 1],
  [3, 2, 0, 1],
]

/** An animation from sprite sheets: the frames of each layer of the character, their duration and their z-order. */
export class AnimaInfo {
  /** The number of frames for each facing. */
  readonly frameCount: number
  /** The frames of all layers by frame index. Built beforehand, so that playing the animation allocates no memory. */
  private readonly rows: readonly FrameRow[]

  /**
   * `frames` has a list for each layer, or null if the layer shows nothing. Each frame is shown for `framePlayCount`
   * ticks. No other animation can replace this one during its first `unreplaceTime` ticks. An attack animation may
   * consist of several strokes, which begin at the frames in `strokes`. Each attack shows the next one.
   */
  constructor(
    readonly id: number,
    readonly frames: readonly (FrameSuffixes | null)[],
    readonly repeat = true,
    readonly framePlayCount = 2,
    readonly unreplaceTime = 0,
    readonly layerOrders = DEFAULT_LAYER_ORDERS,
    readonly strokes: readonly number[] = [],
  ) {
    const totalFrames = frames[0]?.length ?? 0
    this.frameCount = totalFrames / DIR_COUNT
    this.rows = makeFrameRows(frames, totalFrames)
  }

  /** The frame of each layer for a frame index and a direction (`DirType`). */
  getFrames(index: number, direction: number) {
    return this.rows[index + this.getDirOffset(direction)]!
  }

  /** The index of the first frame for a direction. Only left-top and right-top show the character from behind. */
  getDirOffset(direction: number) {
    return direction === DirType.leftTop || direction === DirType.rightTop ? this.frameCount : 0
  }
}

/** Equal rows in succession are the same object, so a character can compare references to see if it must redraw. */
function makeFrameRows(frames: readonly (FrameSuffixes | null)[], totalFrames: number) {
  const rows: FrameRow[] = []
  for (let i = 0; i < totalFrames; i++) {
    const isHeld = i > 0 && frames.every(layer => layer?.[i] === layer?.[i - 1])
    rows.push(isHeld ? rows[i - 1]! : frames.map(layer => layer?.[i] ?? -1))
  }
  return rows
}
