import { type Canvas, createCanvas } from '@napi-rs/canvas'
import { type Mesh, VERTEX_SIZE } from './Mesh'
import { normalize } from './vector'

export interface Camera {
  /** Degrees by which the model is turned: at 0 it faces the viewer, at 90 it faces right. */
  turn: number
  /** Degrees by which the camera looks down. */
  tilt: number
  /** The position of the model's origin in the picture. */
  x: number
  y: number
  scale?: number
  mirrored?: boolean
}

export interface RenderOptions {
  /** Supersampling: how many pixels are rendered for one pixel of the picture, in each direction. */
  detail?: number
  /** How dark the ink lines are, from 0 to 1. */
  ink?: number
  /** An invisible solid that hides what lies behind it. */
  occluder?: Mesh
}

/** The direction towards the sun. */
const sun = normalize([-0.55, 0.72, 0.62])
/** Half-way between the sun and the viewer: surfaces that face this way shine most (Blinn-Phong). */
const halfVector = normalize([sun[0], sun[1], sun[2] + 1])
/** A weak, cool light from the lower right separates shadows from the ground. */
const skyLight = normalize([0.7, -0.15, 0.3])

/** The supersampled picture while it is rendered. */
interface FrameBuffer {
  width: number
  height: number
  /** How near the visible surface is, per pixel. */
  depth: Float32Array
  /** The patch that is visible, per pixel. */
  patch: Uint16Array
  color: Uint8ClampedArray
}

/** The position of each vertex in the supersampled picture; z grows towards the viewer. */
interface ProjectedMesh {
  x: Float32Array
  y: Float32Array
  z: Float32Array
}

function anglesOf(camera: Camera) {
  const turn = (camera.turn * Math.PI) / 180
  const tilt = (camera.tilt * Math.PI) / 180
  return {
    sinTurn: Math.sin(turn),
    cosTurn: Math.cos(turn),
    sinTilt: Math.sin(tilt),
    cosTilt: Math.cos(tilt),
    side: camera.mirrored ? -1 : 1,
  }
}

function project(mesh: Mesh, camera: Camera, detail: number): ProjectedMesh {
  const count = mesh.vertexCount
  const projected = { x: new Float32Array(count), y: new Float32Array(count), z: new Float32Array(count) }
  const { sinTurn, cosTurn, sinTilt, cosTilt, side } = anglesOf(camera)
  const scale = (camera.scale ?? 1) * detail
  for (let i = 0; i < count; i++) {
    const at = i * VERTEX_SIZE
    const x = mesh.vertices[at]! * side
    const y = mesh.vertices[at + 1]!
    const z = mesh.vertices[at + 2]!
    const ahead = z * cosTurn - x * sinTurn
    projected.x[i] = camera.x * detail + (x * cosTurn + z * sinTurn) * scale
    projected.y[i] = camera.y * detail - (y * cosTilt - ahead * sinTilt) * scale
    projected.z[i] = y * sinTilt + ahead * cosTilt
  }
  return projected
}

/** The colour of each vertex in the light: red, green and blue in turn. */
function lightVertices(mesh: Mesh, camera: Camera) {
  const all = mesh.vertices
  const colors = new Float32Array(mesh.vertexCount * 3)
  const { sinTurn, cosTurn, sinTilt, cosTilt, side } = anglesOf(camera)
  for (let i = 0; i < mesh.vertexCount; i++) {
    const at = i * VERTEX_SIZE
    const x = all[at + 3]! * side
    const y = all[at + 4]!
    const z = all[at + 5]!
    const ahead = z * cosTurn - x * sinTurn
    const towardsViewer = y * sinTilt + ahead * cosTilt
    // Thin surfaces are seen from both sides, so a normal that points away is turned round.
    const way = towardsViewer < 0 ? -1 : 1
    shade(
      colors,
      i * 3,
      all,
      at + 6,
      (x * cosTurn + z * sinTurn) * way,
      (y * cosTilt - ahead * sinTilt) * way,
      towardsViewer * way,
    )
  }
  return colors
}

function softStep(value: number, edge: number) {
  const part = Math.min(1, Math.max(0, (value - edge + 0.3) / 0.6))
  return part * part * (3 - 2 * part)
}

/** Colours a vertex as a painter would: warm in the sun, its own colour in between, cool ink in the shade. */
function shade(
  out: Float32Array,
  to: number,
  all: Float32Array,
  from: number,
  nx: number,
  ny: number,
  nz: number,
) {
  const sunlight = nx * sun[0] + ny * sun[1] + nz * sun[2]
  const bounce = Math.max(0, nx * skyLight[0] + ny * skyLight[1] + nz * skyLight[2])
  const shine = all[from + 3]!
  const light = all[from + 4]!
  let spark = 0
  if (shine > 0) {
    const gloss = Math.max(0, nx * halfVector[0] + ny * halfVector[1] + nz * halfVector[2])
    const wide = gloss * gloss * gloss * gloss * gloss * gloss
    spark = shine * (wide * wide * wide * wide * 190 + wide * 26)
  }
  // Two soft steps instead of an even gradient, so that shapes can be recognised at a phone's size.
  const level = 0.56 + 0.32 * softStep(sunlight, -0.08) + 0.2 * softStep(sunlight, 0.6)
  const shadow = Math.max(0, 1 - level) * (1 - light)
  const bright = level * (1 - light) + light * 1.12
  const rim = (1 - nz) * (1 - nz) * (1 - nz) * 24 * (sunlight > 0 ? 1 : 0.3)
  out[to] = all[from]! * bright + spark + rim - shadow * 3 + bounce * 4
  out[to + 1] = all[from + 1]! * bright + spark * 0.96 + rim * 0.95 + shadow * 4 + bounce * 8
  out[to + 2] = all[from + 2]! * bright + spark * 0.82 + rim * 0.8 + shadow * 13 + bounce * 12
}

function fillMesh(buffer: FrameBuffer, mesh: Mesh, projected: ProjectedMesh, colors: Float32Array) {
  for (let t = 0; t < mesh.triangleCount; t++) {
    const [a, b, c] = cornersOf(mesh, t)
    fillTriangle(buffer, projected, colors, a, b, c, mesh.vertices[a * VERTEX_SIZE + 11]!)
  }
}

function fillOccluder(buffer: FrameBuffer, mesh: Mesh, projected: ProjectedMesh) {
  for (let t = 0; t < mesh.triangleCount; t++) {
    const [a, b, c] = cornersOf(mesh, t)
    fillTriangle(buffer, projected, null, a, b, c, OCCLUDER_PATCH)
  }
}

function cornersOf({ triangles }: Mesh, triangle: number) {
  const at = triangle * 3
  return [triangles[at]!, triangles[at + 1]!, triangles[at + 2]!] as const
}

/** The occluder is not drawn; its patch number is also that of empty pixels. */
const OCCLUDER_PATCH = 0

/**
 * Fills the triangle of the vertices a, b and c, wherever nothing nearer covers it. Without colours it stays invisible.
 */
function fillTriangle(
  { width, height, depth, patch, color }: FrameBuffer,
  { x, y, z }: ProjectedMesh,
  colors: Float32Array | null,
  a: number,
  b: number,
  c: number,
  patchNumber: number,
) {
  const ax = x[a]!
  const ay = y[a]!
  const abx = x[b]! - ax
  const aby = y[b]! - ay
  const acx = x[c]! - ax
  const acy = y[c]! - ay
  const area = abx * acy - acx * aby
  if (Math.abs(area) < 1e-5) return
  const left = Math.max(0, Math.ceil(ax + Math.min(0, abx, acx) - 0.5))
  const right = Math.min(width - 1, Math.floor(ax + Math.max(0, abx, acx) - 0.5))
  const top = Math.max(0, Math.ceil(ay + Math.min(0, aby, acy) - 0.5))
  const bottom = Math.min(height - 1, Math.floor(ay + Math.max(0, aby, acy) - 0.5))
  const perArea = 1 / area
  for (let py = top; py <= bottom; py++) {
    const my = py + 0.5 - ay
    for (let px = left; px <= right; px++) {
      const mx = px + 0.5 - ax
      // The weights of the three vertices at this pixel; a negative one lies outside of the triangle.
      const wb = (mx * acy - acx * my) * perArea
      const wc = (abx * my - mx * aby) * perArea
      const wa = 1 - wb - wc
      if (wa < -1e-4 || wb < -1e-4 || wc < -1e-4) continue
      const near = z[a]! * wa + z[b]! * wb + z[c]! * wc
      const at = py * width + px
      if (near <= depth[at]!) continue
      depth[at] = near
      patch[at] = patchNumber
      if (!colors) continue
      const to = at * 3
      color[to] = colors[a * 3]! * wa + colors[b * 3]! * wb + colors[c * 3]! * wc
      color[to + 1] = colors[a * 3 + 1]! * wa + colors[b * 3 + 1]! * wb + colors[c * 3 + 1]! * wc
      color[to + 2] = colors[a * 3 + 2]! * wa + colors[b * 3 + 2]! * wb + colors[c * 3 + 2]! * wc
    }
  }
}

const NEIGHBOURS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const

/** How strongly an ink line covers a pixel: at outlines, between patches, and where a patch overlaps itself. */
function inkAt({ width, height, depth, patch }: FrameBuffer, x: number, y: number, reach: number) {
  const at = y * width + x
  const ownPatch = patch[at]!
  const near = depth[at]!
  let ink = 0
  for (const [dx, dy] of NEIGHBOURS) {
    const otherX = x + dx * reach
    const otherY = y + dy * reach
    if (otherX < 0 || otherY < 0 || otherX >= width || otherY >= height) return 1
    const other = otherY * width + otherX
    if (patch[other] === OCCLUDER_PATCH) {
      if (depth[other]! < near) return 1
      continue
    }
    const drop = near - depth[other]!
    if (drop > 5) return 1
    if (patch[other] !== ownPatch && drop > 0.4) ink = Math.max(ink, 0.7)
  }
  return ink
}

/** Renders a mesh like a painting: soft light, ink lines, transparent background. */
export function render(
  mesh: Mesh,
  width: number,
  height: number,
  camera: Camera,
  { detail = 3, ink = 0.72, occluder }: RenderOptions = {},
): Canvas {
  const canvas = createCanvas(width, height)
  const projected = project(mesh, camera, detail)
  const box = visibleBounds(projected, width, height, detail)
  if (!box) return canvas
  // Only the part of the picture that the mesh covers is rendered.
  const buffer = createBuffer(box.width * detail, box.height * detail)
  if (occluder) {
    const projectedOccluder = project(occluder, camera, detail)
    shift(projectedOccluder, -box.x * detail, -box.y * detail)
    fillOccluder(buffer, occluder, projectedOccluder)
  }
  shift(projected, -box.x * detail, -box.y * detail)
  fillMesh(buffer, mesh, projected, lightVertices(mesh, camera))
  const pen = canvas.getContext('2d')
  const image = pen.createImageData(box.width, box.height)
  downsample(buffer, image, detail, ink)
  pen.putImageData(image, box.x, box.y)
  return canvas
}

function createBuffer(width: number, height: number): FrameBuffer {
  return {
    width,
    height,
    depth: new Float32Array(width * height).fill(-1e9),
    patch: new Uint16Array(width * height),
    color: new Uint8ClampedArray(width * height * 3),
  }
}

/** The part of the picture that a mesh covers, or null if it lies outside. */
function visibleBounds({ x, y }: ProjectedMesh, width: number, height: number, detail: number) {
  let [left, top, right, bottom] = [width, height, 0, 0]
  for (let i = 0; i < x.length; i++) {
    left = Math.min(left, x[i]! / detail)
    right = Math.max(right, x[i]! / detail)
    top = Math.min(top, y[i]! / detail)
    bottom = Math.max(bottom, y[i]! / detail)
  }
  const boxX = Math.max(0, Math.floor(left) - 1)
  const boxY = Math.max(0, Math.floor(top) - 1)
  const boxWidth = Math.min(width, Math.ceil(right) + 1) - boxX
  const boxHeight = Math.min(height, Math.ceil(bottom) + 1) - boxY
  if (boxWidth <= 0 || boxHeight <= 0) return null
  return { x: boxX, y: boxY, width: boxWidth, height: boxHeight }
}

function shift(projected: ProjectedMesh, x: number, y: number) {
  for (let i = 0; i < projected.x.length; i++) {
    projected.x[i]! += x
    projected.y[i]! += y
  }
}

const INK_COLOR = [8, 16, 22] as const

/** Draws the ink lines and scales the supersampled picture down: each pixel is the average of its visible samples. */
function downsample(
  buffer: FrameBuffer,
  { data, width, height }: { data: Uint8ClampedArray; width: number; height: number },
  detail: number,
  inkStrength: number,
) {
  const { patch, color } = buffer
  const reach = Math.max(1, Math.round(detail * 0.55))
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      let [red, green, blue, visibleSamples] = [0, 0, 0, 0]
      for (let sampleY = y * detail; sampleY < (y + 1) * detail; sampleY++) {
        for (let sampleX = x * detail; sampleX < (x + 1) * detail; sampleX++) {
          const at = sampleY * buffer.width + sampleX
          if (patch[at] === OCCLUDER_PATCH) continue
          const paint = 1 - inkAt(buffer, sampleX, sampleY, reach) * inkStrength
          red += color[at * 3]! * paint + INK_COLOR[0] * (1 - paint)
          green += color[at * 3 + 1]! * paint + INK_COLOR[1] * (1 - paint)
          blue += color[at * 3 + 2]! * paint + INK_COLOR[2] * (1 - paint)
          visibleSamples++
        }
      }
      if (visibleSamples === 0) continue
      const to = (y * width + x) * 4
      data[to] = red / visibleSamples
      data[to + 1] = green / visibleSamples
      data[to + 2] = blue / visibleSamples
      data[to + 3] = (visibleSamples / (detail * detail)) * 255
    }
  }
}
