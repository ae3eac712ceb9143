import {
  type Container,
  type Effect,
  ExtensionType,
  extensions,
  type Instruction,
  type InstructionPipe,
  type InstructionSet,
  type Renderer,
  type WebGLRenderer,
} from 'pixi.js'
import type { Size } from './geometry'

/** Clips the children of a node to its box. The box must not be rotated. */
export class Clip implements Effect {
  readonly pipe = 'clip'
  readonly priority = 0

  constructor(
    readonly view: Container,
    readonly box: Readonly<Size>,
  ) {}

  destroy() {}
}

interface ClipInstruction extends Instruction {
  /** Null ends the innermost clip. */
  clip: Clip | null
}

interface Box {
  left: number
  bottom: number
  right: number
  top: number
}

const UNLIMITED_BOX: Readonly<Box> = {
  left: 0,
  bottom: 0,
  right: Number.MAX_SAFE_INTEGER,
  top: Number.MAX_SAFE_INTEGER,
}

/** Clips with the scissor test of the GPU. A clip within another one shows what lies in both. */
class ClipPipe implements InstructionPipe<ClipInstruction> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' } as const

  /** The boxes of the running clips, the innermost last. */
  private readonly clipBoxes: Box[] = []

  constructor(private readonly renderer: Renderer) {}

  push(clip: Effect, _container: Container, instructions: InstructionSet) {
    this.add(clip as Clip, instructions)
  }

  pop(_clip: Effect, _container: Container, instructions: InstructionSet) {
    this.add(null, instructions)
  }

  execute({ clip }: ClipInstruction) {
    const { gl } = this.renderer as WebGLRenderer
    if (clip) this.clipBoxes.push(this.measure(clip))
    else this.clipBoxes.pop()
    const box = this.clipBoxes.at(-1)
    if (!box) {
      gl.disable(gl.SCISSOR_TEST)
      return
    }
    gl.enable(gl.SCISSOR_TEST)
    gl.scissor(box.left, box.bottom, Math.max(0, box.right - box.left), Math.max(0, box.top - box.bottom))
  }

  private add(clip: Clip | null, instructions: InstructionSet) {
    this.renderer.renderPipes.batch.break(instructions)
    instructions.add({ renderPipeId: 'clip', canBundle: false, clip } as ClipInstruction)
  }

  /** The clip's box in pixels from the lower left corner of the screen, limited to the surrounding clip. */
  private measure(clip: Clip): Box {
    const { a, d, tx, ty } = clip.view.worldTransform
    const { width, height } = clip.box
    const { resolution, screen } = this.renderer
    const outer = this.clipBoxes.at(-1) ?? UNLIMITED_BOX
    const originX = tx
    const oppositeX = tx + a * width
    // The renderer counts from the top, the scissor test from the bottom.
    const originY = screen.height - ty
    const oppositeY = screen.height - (ty + d * height)
    // In a mirrored view the origin is not the lower left corner.
    const left = Math.min(originX, oppositeX)
    const right = Math.max(originX, oppositeX)
    const bottom = Math.min(originY, oppositeY)
    const top = Math.max(originY, oppositeY)
    return {
      left: Math.max(outer.left, Math.round(left * resolution)),
      right: Math.min(outer.right, Math.round(right * resolution)),
      bottom: Math.max(outer.bottom, Math.round(bottom * resolution)),
      top: Math.min(outer.top, Math.round(top * resolution)),
    }
  }
}

extensions.add(ClipPipe)
