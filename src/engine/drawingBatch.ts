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
import { type Drawing, FLOATS_PER_VERTEX } from './Drawing'
import { getDrawingShader } from './drawingShader'

/** Collects the drawings of a layer, so that the GPU draws them in one call. */
class DrawingBatcher extends Batcher {
  static readonly extension = { type: [ExtensionType.Batcher], name: 'drawing' } as const

  readonly name = 'drawing'
  readonly geometry = new BatchGeometry()
  protected readonly vertexSize = FLOATS_PER_VERTEX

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
    drawing.packedVertexCount = drawing.attributeSize
    drawing.writeVertices(floats, words, start, id)
  }

  override packIndex(element: unknown, indices: IndexBufferArray, start: number, firstCorner: number) {
    const end = start + (element as Drawing).indexSize
    for (let i = start, corner = firstCorner; i < end; i += 6, corner += 4) {
      this.packQuadIndex(indices, i, corner)
    }
  }

  override packQuadAttributes() {}
}

/** Passes new, changed and moved drawings to the batch. */
class DrawingPipe implements RenderPipe<Drawing> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'drawing' } as const

  constructor(private readonly renderer: Renderer) {}

  /** Leaves out empty drawings: the renderer would draw a batch of size 0 as if it were full. */
  addRenderable(drawing: Drawing, instructions: InstructionSet) {
    drawing.updateQuads()
    drawing.packedVertexCount = drawing.attributeSize
    if (drawing.packedVertexCount > 0) this.renderer.renderPipes.batch.addToBatch(drawing, instructions)
  }

  updateRenderable(drawing: Drawing) {
    if (drawing.packedVertexCount > 0) drawing._batcher.updateElement(drawing)
  }

  /** Whether the batch must be rebuilt, because it lacks the drawing's texture or room for its vertices. */
  validateRenderable(drawing: Drawing) {
    if (drawing.packedVertexCount < 0) return false
    drawing.updateQuads()
    if (drawing.packedVertexCount !== drawing.attributeSize) return true
    return drawing.packedVertexCount > 0 && !drawing._batcher.checkAndUpdateTexture(drawing, drawing.texture)
  }
}

extensions.add(DrawingBatcher, DrawingPipe)
