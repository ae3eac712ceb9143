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
uniform mat3 uBoxTransform;
out vec2 vUV;

void main() {
  vUV = 1.0 - aPosition;
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * uBoxTransform * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
}`

const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vUV;
uniform sampler2D uScrolling;
uniform sampler2D uMask;
uniform vec2 uOffset;
uniform vec4 uColor;
out vec4 finalColor;

void main() {
  finalColor = texture(uScrolling, fract(uOffset + vUV)) * texture(uMask, vUV) * uColor;
}`

/** Where pixi.js itself binds the global uniforms for meshes. */
const GLOBAL_UNIFORMS_GROUP = 100

/** The renderer's side of a `ScrollingTexture`. It needs a shader of its own, because it multiplies two textures. */
class ScrollingTextureView extends RenderContainer {
  private readonly uniforms = new UniformGroup({
    uBoxTransform: { value: new Matrix(), type: 'mat3x3<f32>' },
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

  constructor(scrolling: Frame, mask: Frame) {
    super({})
    this.allowChildren = true
    this.shader = new Shader({
      glProgram: GlProgram.from({ name: 'flow', vertex: VERTEX, fragment: FRAGMENT }),
      resources: {
        uScrolling: scrolling.texture.source,
        uMask: mask.texture.source,
        flow: this.uniforms,
      },
    })
  }

  setOffset(u: number, v: number) {
    this.uniforms.uniforms.uOffset.set([u, v])
  }

  /** Each value is between 0 and 1. */
  setColor(r: number, g: number, b: number, opacity: number) {
    this.uniforms.uniforms.uColor.set([r * opacity, g * opacity, b * opacity, opacity])
  }

  override render(renderer: Renderer) {
    const { width, height } = this.size
    this.uniforms.uniforms.uBoxTransform.copyFrom(this.groupTransform).append(new Matrix(width, 0, 0, height))
    this.shader.groups[GLOBAL_UNIFORMS_GROUP] = renderer.globalUniforms.bindGroup
    ;(renderer as WebGLRenderer).encoder.draw({
      geometry: this.geometry,
      shader: this.shader,
      state: this.state,
    })
  }

  destroyBuffers() {
    this.shader.destroy()
    this.geometry.destroy(true)
  }
}

/** A texture that scrolls endlessly through the node's box, masked by a second one that stands still. */
export class ScrollingTexture extends Node {
  declare readonly view: ScrollingTextureView

  constructor(scrolling: Frame, mask: Frame) {
    super(new ScrollingTextureView(scrolling, mask))
    this.setContentSize(mask.width, mask.height)
  }

  /** How far the texture has scrolled: `u` in its widths to the right, `v` in its heights upwards. */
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

  protected override onReleased() {
    this.view.destroyBuffers()
  }
}
