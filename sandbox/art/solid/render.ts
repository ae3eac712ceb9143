import { type Canvas, createCanvas } from '@napi-rs/canvas'
import { type Material, type Mesh, VERTEX_SIZE, VertexOffset } from './Mesh'
import { dot, multiply, normalize, type Vec, vectorAt } from './vector'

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

/** Turns points and directions of a model as the camera sees them: x to the right, y up, z towards the viewer. */
function cameraView({ turn, tilt, mirrored }: Camera) {
  const sinTurn = Math.sin((turn * Math.PI) / 180)
  const cosTurn = Math.cos((turn * Math.PI) / 180)
  const sinTilt = Math.sin((tilt * Math.PI) / 180)
  const cosTilt = Math.cos((tilt * Math.PI) / 180)
  return ([modelX, y, z]: Vec): Vec => {
    const x = mirrored ? -modelX : modelX
    const ahead = z * cosTurn - x * sinTurn
    return [x * cosTurn + z * sinTurn, y * cosTilt - ahead * sinTilt, y * sinTilt + ahead * cosTilt]
  }
}

function project(mesh: Mesh, camera: Camera, detail: number): ProjectedMesh {
  const count = mesh.vertexCount
  const projected = { x: new Float32Array(count), y: new Float32Array(count), z: new Float32Array(count) }
  const toView = cameraView(camera)
  const scale = (camera.scale ?? 1) * detail
  for (let i = 0; i < count; i++) {
    const [x, y, z] = toView(mesh.placeOf(i))
    projected.x[i] = camera.x * detail + x * scale
    projected.y[i] = camera.y * detail - y * scale
    projected.z[i] = z
  }
  return projected
}

/** The colour of each vertex in the light: red, green and blue in turn. */
function lightVertices({ vertices, vertexCount }: Mesh, camera: Camera) {
  const colors = new Float32Array(vertexCount * 3)
  const toView = cameraView(camera)
  for (let i = 0; i < vertexCount; i++) {
    const start = i * VERTEX_SIZE
    const normal = toView(vectorAt(vertices, start + VertexOffset.normal))
    // Thin surfaces are seen from both sides, so a normal that points away is turned round.
    const facing = normal[2] < 0 ? multiply(normal, -1) : normal
    const material = {
      color: vectorAt(vertices, start + VertexOffset.color),
      shine: vertices[start + VertexOffset.shine]!,
      light: vertices[start + VertexOffset.light]!,
    }
    colors.set(litColor(material, facing), i * 3)
  }
  return colors
}

/** Rises smoothly from 0 to 1 where the value passes the edge, like the light on a round body. */
function softStep(value: number, edge: number) {
  const fraction = Math.min(1, Math.max(0, (value - edge + 0.3) / 0.6))
  return fraction * fraction * (3 - 2 * fraction)
}

/** Colours a surface as a painter would: warm in the sun, its own colour in between, cool ink in the shade. */
function litColor({ color: [red, green, blue], shine, light }: Material, normal: Vec): Vec {
  const sunlight = dot(normal, sun)
  // Two soft steps instead of an even gradient, so that shapes can be recognised at a phone's size.
  const level = 0.56 + 0.32 * softStep(sunlight, -0.08) + 0.2 * softStep(sunlight, 0.6)
  const bright = level * (1 - light) + light * 1.12
  const shadow = Math.max(0, 1 - level) * (1 - light)
  const sky = Math.max(0, dot(normal, skyLight))
  const highlight = shine > 0 ? shine * highlightAt(normal) : 0
  const awayFromViewer = 1 - normal[2]
  const rim = awayFromViewer * awayFromViewer * awayFromViewer * 24 * (sunlight > 0 ? 1 : 0.3)
  return [
    red * bright + highlight + rim - shadow * 3 + sky * 4,
    green * bright + highlight * 0.96 + rim * 0.95 + shadow * 4 + sky * 8,
    blue * bright + highlight * 0.82 + rim * 0.8 + shadow * 13 + sky * 12,
  ]
}

/** The sun's reflection on a shining surface: a small bright spot in a wide, weak one. */
function highlightAt(normal: Vec) {
  const gloss = Math.max(0, dot(normal, halfVector))
  const wide = gloss * gloss * gloss * gloss * gloss * gloss
  return wide * wide * wide * wide * 190 + wide * 26
}

/** The patch number of empty pixels, and of pixels that show the invisible occluder. */
const OCCLUDER_PATCH = 0

/** Fills the triangles of a mesh. Without colours they stay invisible, but hide what lies behind them. */
function fillMesh(
  buffer: FrameBuffer,
  { triangles, triangleCount, vertices }: Mesh,
  projected: ProjectedMesh,
  colors: Float32Array | null,
) {
  for (let i = 0; i < triangleCount; i++) {
    const corners = [triangles[i * 3]!, triangles[i * 3 + 1]!, triangles[i * 3 + 2]!] as const
    const patch = colors ? vertices[corners[0] * VERTEX_SIZE + VertexOffset.patch]! : OCCLUDER_PATCH
    fillTriangle(buffer, projected, corners, colors, patch)
  }
}

/** Fills the pixels of a triangle, wherever nothing nearer covers it. `corners` are the numbers of its vertices. */
function fillTriangle(
  { width, height, depth, patch, color }: FrameBuffer,
  { x, y, z }: ProjectedMesh,
  [a, b, c]: readonly [number, number, number],
  colors: Float32Array | null,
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
  const perArea = 1 / area
  const left = Math.max(0, Math.ceil(ax + Math.min(0, abx, acx) - 0.5))
  const right = Math.min(width - 1, Math.floor(ax + Math.max(0, abx, acx) - 0.5))
  const top = Math.max(0, Math.ceil(ay + Math.min(0, aby, acy) - 0.5))
  const bottom = Math.min(height - 1, Math.floor(ay + Math.max(0, aby, acy) - 0.5))
  for (let row = top; row <= bottom; row++) {
    const fromAy = row + 0.5 - ay
    for (let column = left; column <= right; column++) {
      const fromAx = column + 0.5 - ax
      // The weights of the three corners at this pixel; a negative one lies outside of the triangle.
      const weightB = (fromAx * acy - acx * fromAy) * perArea
      const weightC = (abx * fromAy - fromAx * aby) * perArea
      const weightA = 1 - weightB - weightC
      if (weightA < -1e-4 || weightB < -1e-4 || weightC < -1e-4) continue
      const pixel = row * width + column
      const near = z[a]! * weightA + z[b]! * weightB + z[c]! * weightC
      if (near <= depth[pixel]!) continue
      depth[pixel] = near
      patch[pixel] = patchNumber
      if (!colors) continue
      for (let channel = 0; channel < 3; channel++) {
        color[pixel * 3 + channel] =
          colors[a * 3 + channel]! * weightA +
          colors[b * 3 + channel]! * weightB +
          colors[c * 3 + channel]! * weightC
      }
    }
  }
}

const NEIGHBOURS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const

/** A surface gets a full ink line at its edge if it lies this far in front of its neighbour, in the model's units. */
const OUTLINE_DEPTH_STEP = 5
/** Two patches are separated by a weaker line if one lies this far in front of the other, in the model's units. */
const SEAM_DEPTH_STEP = 0.4
/** How dark that weaker line is, compared with an outline. */
const SEAM_INK = 0.7

/** How strongly an ink line covers a pixel: at outlines, between patches, and where a patch overlaps itself. */
function inkAt({ width, height, depth, patch }: FrameBuffer, x: number, y: number, reach: number) {
  const pixel = y * width + x
  let ink = 0
  for (const [dx, dy] of NEIGHBOURS) {
    const otherX = x + dx * reach
    const otherY = y + dy * reach
    if (otherX < 0 || otherY < 0 || otherX >= width || otherY >= height) return 1
    const other = otherY * width + otherX
    const depthStep = depth[pixel]! - depth[other]!
    const isOtherEmpty = patch[other] === OCCLUDER_PATCH
    if (depthStep > (isOtherEmpty ? 0 : OUTLINE_DEPTH_STEP)) return 1
    const isSeam = !isOtherEmpty && patch[other] !== patch[pixel]
    if (isSeam && depthStep > SEAM_DEPTH_STEP) ink = SEAM_INK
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
  // Only the part of the picture that the mesh covers is rendered.
  const box = visibleBounds(projected, width, height, detail)
  if (!box) return canvas
  const buffer = createBuffer(box.width * detail, box.height * detail)
  const intoBox = (all: ProjectedMesh) => shiftMesh(all, -box.x * detail, -box.y * detail)
  if (occluder) fillMesh(buffer, occluder, intoBox(project(occluder, camera, detail)), null)
  fillMesh(buffer, mesh, intoBox(projected), lightVertices(mesh, camera))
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
  let left = width
  let top = height
  let right = 0
  let bottom = 0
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

function shiftMesh(projected: ProjectedMesh, x: number, y: number) {
  for (let i = 0; i < projected.x.length; i++) {
    projected.x[i]! += x
    projected.y[i]! += y
  }
  return projected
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
      let red = 0
      let green = 0
      let blue = 0
      let visibleSamples = 0
      for (let sampleY = y * detail; sampleY < (y + 1) * detail; sampleY++) {
        for (let sampleX = x * detail; sampleX < (x + 1) * detail; sampleX++) {
          const sample = sampleY * buffer.width + sampleX
          if (patch[sample] === OCCLUDER_PATCH) continue
          const paint = 1 - inkAt(buffer, sampleX, sampleY, reach) * inkStrength
          red += color[sample * 3]! * paint + INK_COLOR[0] * (1 - paint)
          green += color[sample * 3 + 1]! * paint + INK_COLOR[1] * (1 - paint)
          blue += color[sample * 3 + 2]! * paint + INK_COLOR[2] * (1 - paint)
          visibleSamples++
        }
      }
      if (visibleSamples === 0) continue
      const pixel = (y * width + x) * 4
      data[pixel] = red / visibleSamples
      data[pixel + 1] = green / visibleSamples
      data[pixel + 2] = blue / visibleSamples
      data[pixel + 3] = (visibleSamples / (detail * detail)) * 255
    }
  }
}
