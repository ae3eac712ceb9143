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

const UNLIMITED: Readonly<Box> = {
  left: 0,
  bottom: 0,
  right: Number.MAX_SAFE_INTEGER,
  top: Number.MAX_SAFE_INTEGER,
}

/** Clips with the scissor test of the GPU. A clip within another one shows what lies in both. */
class ClipPipe implements InstructionPipe<ClipInstruction> {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' } as const

  private readonly boxes: Box[] = []

  constructor(private readonly renderer: Renderer) {}

  push(clip: Effect, _container: Container, instructions: InstructionSet) {
    this.add(clip as Clip, instructions)
  }

  pop(_clip: Effect, _container: Container, instructions: InstructionSet) {
    this.add(null, instructions)
  }

  execute({ clip }: ClipInstruction) {
    const { gl } = this.renderer as WebGLRenderer
    if (clip) this.boxes.push(this.measure(clip))
    else this.boxes.pop()
    const box = this.boxes.at(-1)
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

  /** The box in pixels from the lower left corner of the screen, cut to the clip around it. */
  private measure(clip: Clip): Box {
    const { a, d, tx, ty } = clip.view.worldTransform
    const { width, height } = clip.box
    const { resolution, screen } = this.renderer
    const outer = this.boxes.at(-1) ?? UNLIMITED
    // Two opposite corners, of which either may be the lower left one: the view may be mirrored.
    const x0 = tx
    const x1 = a * width + tx
    // The renderer counts from the top, the scissor test from the bottom.
    const y0 = screen.height - ty
    const y1 = screen.height - (d * height + ty)
    return {
      left: Math.max(Math.round(Math.min(x0, x1) * resolution), outer.left),
      right: Math.min(Math.round(Math.max(x0, x1) * resolution), outer.right),
      bottom: Math.max(Math.round(Math.min(y0, y1) * resolution), outer.bottom),
      top: Math.min(Math.round(Math.max(y0, y1) * resolution), outer.top),
    }
  }
}

extensions.add(ClipPipe)
