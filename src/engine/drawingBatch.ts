import {
  Batcher,
  BatchGeometry,
  ExtensionType,
  extensions,
  type IndexBufferArray,
  type InstructionSet,
  type Renderer,
  type RenderPipe,
} from 'pixi.js'
import { CORNER_SIZE, type Drawing } from './Drawing'
import { getDrawingShader } from './drawingShader'

/** Gathers the drawings of a layer, so that the graphics card draws them at once. */
class DrawingBatcher extends Batcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'drawing' } as const

  readonly name = 'drawing'
  readonly geometry = new BatchGeometry()
  protected readonly vertexSize = CORNER_SIZE

  override get shader() {
    return getDrawingShader(this.maxTextures)
  }
  override set shader(_none) {}

  override packAttributes(
    element: unknown,
    floats: Float32Array,
    words: Uint32Array,
    start: number,
    id: number,
  ) {
    const drawing = element as Drawing
    drawing.packedSize = drawing.attributeSize
    drawing.pack(floats, words, start, id)
  }

  override packIndex(element: unknown, indices: IndexBufferArray, start: number, firstCorner: number) {
    const end = start + (element as Drawing).indexSize
    for (let i = start, corner = firstCorner; i < end; i += 6, corner += 4) {
      this.packQuadIndex(indices, i, corner)
    }
  }

  override packQuadAttributes() {}
}

/** Hands drawings that came, changed or moved to the batch. */
class DrawingPipe implements RenderPipe<Drawing> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'drawing' } as const

  constructor(private readonly renderer: Renderer) {}

  /** An empty drawing stays out: a batch of nothing would draw all that the graphics card holds. */
  addRenderable(drawing: Drawing, instructions: InstructionSet) {
    drawing.prepare()
    drawing.packedSize = drawing.attributeSize
    if (drawing.packedSize > 0) this.renderer.renderPipes.batch.addToBatch(drawing, instructions)
  }

  updateRenderable(drawing: Drawing) {
    if (drawing.packedSize > 0) drawing._batcher.updateElement(drawing)
  }

  /** Whether the batch must be built anew: it has no such texture, or not the room. */
  validateRenderable(drawing: Drawing) {
    if (drawing.packedSize < 0) return false
    drawing.prepare()
    if (drawing.packedSize !== drawing.attributeSize) return true
    return drawing.packedSize > 0 && !drawing._batcher.checkAndUpdateTexture(drawing, drawing.texture)
  }
}

extensions.add(DrawingBatcher, DrawingPipe)
