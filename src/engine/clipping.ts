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

/** Hides what a node's children show outside of its upright box. */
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
  /** None ends the innermost clip. */
  clip: Clip | null
}

interface Box {
  left: number
  bottom: number
  right: number
  top: number
}

/** Uses the graphics card's own cutter; a clip within a clip shows what both leave. */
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

  /** In pixels from the lower left corner of the screen, within the clip around it. */
  private measure(clip: Clip): Box {
    const { a, d, tx, ty } = clip.view.worldTransform
    const { width, height } = clip.box
    const { resolution, screen } = this.renderer
    const [one, other] = [tx, a * width + tx]
    // The renderer counts from the top.
    const [low, high] = [screen.height - ty, screen.height - (d * height + ty)]
    const outer = this.boxes.at(-1)
    return {
      left: Math.max(Math.round(Math.min(one, other) * resolution), outer?.left ?? 0),
      right: Math.min(Math.round(Math.max(one, other) * resolution), outer?.right ?? Number.MAX_SAFE_INTEGER),
      bottom: Math.max(Math.round(Math.min(low, high) * resolution), outer?.bottom ?? 0),
      top: Math.min(Math.round(Math.max(low, high) * resolution), outer?.top ?? Number.MAX_SAFE_INTEGER),
    }
  }
}

extensions.add(ClipPipe)
