import {
  Geometry,
  GlProgram,
  Matrix,
  RenderContainer,
  type Renderer,
  Shader,
  State,
  UniformGroup,
  type WebGLRenderer,
} from 'pixi.js'
import type { Frame } from './Frame'
import { Node } from './Node'

const VERTEX = `#version 300 es
in vec2 aPosition;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uPlace;
out vec2 vUV;

void main() {
  vUV = 1.0 - aPosition;
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * uPlace * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
}`

const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vUV;
uniform sampler2D uFlowing;
uniform sampler2D uStill;
uniform vec2 uOffset;
uniform vec4 uColor;
out vec4 finalColor;

void main() {
  finalColor = texture(uFlowing, fract(uOffset + vUV)) * texture(uStill, vUV) * uColor;
}`

/** Draws itself, since no batch knows a picture that is made of two. */
class Flow extends RenderContainer {
  private readonly uniforms = new UniformGroup({
    uPlace: { value: new Matrix(), type: 'mat3x3<f32>' },
    uOffset: { value: new Float32Array(2), type: 'vec2<f32>' },
    uColor: { value: new Float32Array([1, 1, 1, 1]), type: 'vec4<f32>' },
  })
  private readonly geometry = new Geometry({
    attributes: { aPosition: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]) },
    indexBuffer: [0, 1, 2, 0, 2, 3],
  })
  private readonly state = State.for2d()
  private readonly shader: Shader
  size = { width: 0, height: 0 }

  constructor(flowing: Frame, still: Frame) {
    super({})
    this.allowChildren = true
    this.shader = new Shader({
      glProgram: GlProgram.from({ name: 'flow', vertex: VERTEX, fragment: FRAGMENT }),
      resources: {
        uFlowing: flowing.texture.source,
        uStill: still.texture.source,
        flow: this.uniforms,
      },
    })
  }

  setOffset(u: number, v: number) {
    this.uniforms.uniforms.uOffset.set([u, v])
  }

  /** Each part from 0 to 1. */
  setColor(r: number, g: number, b: number, opacity: number) {
    this.uniforms.uniforms.uColor.set([r * opacity, g * opacity, b * opacity, opacity])
  }

  override render(renderer: Renderer) {
    const { width, height } = this.size
    this.uniforms.uniforms.uPlace.copyFrom(this.groupTransform).append(new Matrix(width, 0, 0, height))
    this.shader.groups[100] = renderer.globalUniforms.bindGroup
    ;(renderer as WebGLRenderer).encoder.draw({
      geometry: this.geometry,
      shader: this.shader,
      state: this.state,
    })
  }

  free() {
    this.shader.destroy()
    this.geometry.destroy(true)
  }
}

/** A picture file that flows through its box, seen through another one that stands still. */
export class FlowNode extends Node {
  declare readonly view: Flow

  constructor(flowing: Frame, still: Frame) {
    super(new Flow(flowing, still))
    this.setContentSize(still.width, still.height)
  }

  /** How far the picture has flowed, in its own widths to the right and heights upwards. */
  setOffset(u: number, v: number) {
    this.view.setOffset(u, v)
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.view.size = { width, height }
  }

  protected override onColorChange() {
    const { r, g, b } = this.color
    this.view.setColor(r / 255, g / 255, b / 255, this.opacity / 255)
  }

  protected override onGone() {
    this.view.free()
  }
}
