import { type Batch, type BatchableElement, type Batcher, Texture, ViewContainer } from 'pixi.js'

/** How the pixels of a picture become colours; other numbers are colour programs. */
export const AS_IT_IS = 0
/** A letter: the texture only says how much of each pixel it covers. */
export const COVERAGE = 1

/** Floats that each corner takes in the batch: place, place in the texture, colour, texture and way of drawing. */
export const CORNER_SIZE = 6

/** Such a patch gets no area, so that the graphics card does not paint nothing over the whole screen. */
export function isInvisible(color: number) {
  return color >>> 24 === 0
}

/**
 * The renderer's side of everything that is drawn: some rectangles cut from one texture. All drawings of a
 * layer go to the graphics card together. Its colour is its own, whatever stands above it, but for the light.
 */
export abstract class Drawing extends ViewContainer implements BatchableElement {
  override readonly renderPipeId = 'drawing'
  readonly batched = true
  readonly batcherName = 'drawing'
  readonly topology = 'triangle-list'
  readonly packAsQuad = false

  texture = Texture.EMPTY
  program = AS_IT_IS
  attributeSize = 0
  indexSize = 0

  // Where the batch keeps this drawing; only the batch writes here.
  _textureId = 0
  _attributeStart = 0
  _indexStart = 0
  _batcher!: Batcher
  _batch!: Batch
  /** How many corners the batch has room for. */
  packedSize = -1

  constructor() {
    super({})
    this.allowChildren = true
  }

  /** Nothing mixes colours in another way, so this need not be handed down the tree. */
  override get blendMode() {
    return 'normal' as const
  }
  override set blendMode(_mode) {}

  /** The last moment to change what will be drawn. */
  prepare() {}

  /** The colour in the light that falls on it, which is grey where a finger presses what it stands in. */
  protected shade(color: number) {
    const light = this.groupColor & 0xff
    if (light === 0xff) return color
    const dim = (shift: number) => ((((color >>> shift) & 0xff) * light) / 0xff) << shift
    return ((color & 0xff000000) | dim(16) | dim(8) | dim(0)) >>> 0
  }

  /** Writes the corners, placed in the layer, into the batch. */
  abstract pack(floats: Float32Array, words: Uint32Array, start: number, textureId: number): void

  /** The renderer never needs to know how large something is. */
  protected updateBounds() {}
}
