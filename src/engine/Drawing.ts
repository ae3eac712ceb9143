import { type Batch, type BatchableElement, type Batcher, Texture, ViewContainer } from 'pixi.js'
import type { Color } from './geometry'

// Programs say how the shader turns a texture into colours. Larger ids belong to `ColorProgram`.
/** Draws pictures in the colours of the texture. */
export const PLAIN_PROGRAM = 0
/** Draws letters: the texture only says how much of each pixel a letter covers. */
export const GLYPH_PROGRAM = 1

/** x, y, u, v, the packed colour, and the packed mode. */
export const FLOATS_PER_VERTEX = 6

/** A rectangle of a texture, in fractions of its size: u runs to the right and v down. */
export interface TextureArea {
  readonly u0: number
  readonly v0: number
  readonly u1: number
  readonly v1: number
}

/** Packs a colour as the renderer wants it: alpha, blue, green, red. */
export function packColor({ r, g, b }: Readonly<Color>, opacity: number) {
  return ((opacity << 24) | (b << 16) | (g << 8) | r) >>> 0
}

/** Quads of an invisible colour are packed without an area, which saves the GPU from filling transparent pixels. */
export function isInvisible(color: number) {
  return color >>> 24 === 0
}

/**
 * Base class of what nodes draw: quads that share one texture. Drawings of a layer are batched. They inherit neither
 * colour nor opacity from their parents, only the darker look of a pressed node.
 */
export abstract class Drawing extends ViewContainer implements BatchableElement {
  override readonly renderPipeId = 'drawing'
  readonly batched = true
  readonly batcherName = 'drawing'
  readonly topology = 'triangle-list'
  readonly packAsQuad = false

  texture = Texture.EMPTY
  program = PLAIN_PROGRAM
  /** The number of vertices, four for each quad. */
  attributeSize = 0
  /** The number of vertex indices, six for each quad. */
  indexSize = 0

  // Written by the renderer's batcher
  _textureId = 0
  /** Where the vertices begin in the batch. */
  _attributeStart = 0
  /** Where the vertex indices begin in the batch. */
  _indexStart = 0
  _batcher!: Batcher
  _batch!: Batch
  /** Vertices for which the batch has room, or -1 before the first packing. */
  packedVertexCount = -1

  constructor() {
    super({})
    this.allowChildren = true
  }

  /** Everything is blended normally, which spares the renderer from passing blend modes down the tree. */
  override get blendMode() {
    return 'normal' as const
  }
  override set blendMode(_mode) {}

  /** Called before the vertices are written. Subclasses can still change their quads here. */
  updateQuads() {}

  /** Darkens a packed colour if this drawing or a node above it is pressed. */
  protected darkenIfPressed(color: number) {
    // The inherited tint is always a shade of grey, so one of its channels is enough.
    const brightness = this.groupColor & 0xff
    if (brightness === 0xff) return color
    const darken = (shift: number) => ((((color >>> shift) & 0xff) * brightness) / 0xff) << shift
    return ((color & 0xff000000) | darken(16) | darken(8) | darken(0)) >>> 0
  }

  /** Packs three values for the shader into one number: the texture, the program, and whether to round to pixels. */
  protected packMode(textureId: number, snapsToPixels: boolean) {
    return (textureId << 16) | (this.program << 1) | (snapsToPixels ? 1 : 0)
  }

  /** Writes the vertices into the batch, in the coordinates of the layer. Both arrays share one buffer. */
  abstract writeVertices(floats: Float32Array, words: Uint32Array, start: number, textureId: number): void

  /** Left empty, because the renderer never asks for the bounds. */
  protected updateBounds() {}
}
