import { DirType } from '../data/DirType'

/** The file endings of the pictures of one layer: those facing down, then those facing up. */
export type FrameSuffixes = readonly string[]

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
  private readonly rows: readonly (readonly (string | -1)[])[]

  /** While `unreplaceTime` ticks run, no other action may replace this one. */
  constructor(
    readonly id: number,
    readonly frames: readonly (FrameSuffixes | null)[],
    readonly repeat = true,
    readonly framePlayCount = 2,
    readonly unreplaceTime = 0,
    readonly layerOrders = DEFAULT_ORDERS,
  ) {
    const total = frames[0]?.length ?? 0
    this.frameCount = total / DIR_COUNT
    this.rows = Array.from({ length: total }, (_, i) => frames.map(layer => layer?.[i] ?? -1))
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
