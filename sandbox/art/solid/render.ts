import { type Canvas, createCanvas } from '@napi-rs/canvas'
import { type Mesh, STRIDE } from './Mesh'
import { unit } from './vector'

export interface Camera {
  /** Degrees by which the model is turned; 0 looks at the viewer, 90 to the right. */
  turn: number
  /** Degrees by which the viewer looks down. */
  tilt: number
  /** Where the model's origin lies in the picture. */
  x: number
  y: number
  scale?: number
  mirrored?: boolean
}

export interface Look {
  /** Drawn points per point of the picture, in each direction. */
  detail?: number
  /** How dark the ink lines are. */
  ink?: number
  /** A solid that hides what lies behind it and is itself not seen. */
  hidden?: Mesh
}

const sun = unit([-0.55, 0.72, 0.62])
const half = unit([sun[0], sun[1], sun[2] + 1])
/** A weak cool light from the lower right parts shadows from the ground. */
const sky = unit([0.7, -0.15, 0.3])

interface Plane {
  width: number
  height: number
  depth: Float32Array
  part: Uint16Array
  color: Uint8ClampedArray
}

interface View {
  x: Float32Array
  y: Float32Array
  z: Float32Array
  color: Float32Array
}

/** Places and lights every vertex once, before the triangles are filled. */
function project(mesh: Mesh, camera: Camera, detail: number, lit: boolean): View {
  const count = mesh.vertexCount
  const view: View = {
    x: new Float32Array(count),
    y: new Float32Array(count),
    z: new Float32Array(count),
    color: new Float32Array(count * 3),
  }
  const turn = (camera.turn * Math.PI) / 180
  const tilt = (camera.tilt * Math.PI) / 180
  const [st, ct, sp, cp] = [Math.sin(turn), Math.cos(turn), Math.sin(tilt), Math.cos(tilt)]
  const scale = (camera.scale ?? 1) * detail
  const side = camera.mirrored ? -1 : 1
  const all = mesh.vertices
  for (let i = 0; i < count; i++) {
    const at = i * STRIDE
    const [x, y, z] = [all[at]! * side, all[at + 1]!, all[at + 2]!]
    const depth = z * ct - x * st
    view.x[i] = camera.x * detail + (x * ct + z * st) * scale
    view.y[i] = camera.y * detail - (y * cp - depth * sp) * scale
    view.z[i] = y * sp + depth * cp
    if (!lit) continue
    const [nx, ny, nz] = [all[at + 3]! * side, all[at + 4]!, all[at + 5]!]
    const ahead = nz * ct - nx * st
    const towards = ny * sp + ahead * cp
    const way = towards < 0 ? -1 : 1
    shade(
      view.color,
      i * 3,
      all,
      at + 6,
      (nx * ct + nz * st) * way,
      (ny * cp - ahead * sp) * way,
      towards * way,
    )
  }
  return view
}

function softStep(value: number, edge: number) {
  const part = Math.min(1, Math.max(0, (value - edge + 0.3) / 0.6))
  return part * part * (3 - 2 * part)
}

/** The painter's way to light: warm where the sun falls, the colour itself, then cool ink in the shade. */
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
  const bounce = Math.max(0, nx * sky[0] + ny * sky[1] + nz * sky[2])
  const shine = all[from + 3]!
  const light = all[from + 4]!
  let spark = 0
  if (shine > 0) {
    const gloss = Math.max(0, nx * half[0] + ny * half[1] + nz * half[2])
    const wide = gloss * gloss * gloss * gloss * gloss * gloss
    spark = shine * (wide * wide * wide * wide * 190 + wide * 26)
  }
  // Two soft steps instead of an even fall, so that forms read at a phone's size.
  const level = 0.56 + 0.32 * softStep(sunlight, -0.08) + 0.2 * softStep(sunlight, 0.6)
  const shadow = Math.max(0, 1 - level) * (1 - light)
  const bright = level * (1 - light) + light * 1.12
  const rim = (1 - nz) * (1 - nz) * (1 - nz) * 24 * (sunlight > 0 ? 1 : 0.3)
  out[to] = all[from]! * bright + spark + rim - shadow * 3 + bounce * 4
  out[to + 1] = all[from + 1]! * bright + spark * 0.96 + rim * 0.95 + shadow * 4 + bounce * 8
  out[to + 2] = all[from + 2]! * bright + spark * 0.82 + rim * 0.8 + shadow * 13 + bounce * 12
}

function fill(plane: Plane, mesh: Mesh, view: View, visible: boolean) {
  for (let t = 0; t < mesh.triangleCount; t++) {
    const a = mesh.triangles[t * 3]!
    fillTriangle(
      plane,
      view,
      a,
      mesh.triangles[t * 3 + 1]!,
      mesh.triangles[t * 3 + 2]!,
      visible ? mesh.vertices[a * STRIDE + 11]! : 0,
    )
  }
}

/** Part 0 is hidden: it covers what lies behind it and shows nothing. */
function fillTriangle(plane: Plane, view: View, a: number, b: number, c: number, id: number) {
  const { width, height, depth, part, color } = plane
  const { x, y, z, color: tint } = view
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
  const per = 1 / area
  for (let py = top; py <= bottom; py++) {
    const my = py + 0.5 - ay
    for (let px = left; px <= right; px++) {
      const mx = px + 0.5 - ax
      const wb = (mx * acy - acx * my) * per
      const wc = (abx * my - mx * aby) * per
      const wa = 1 - wb - wc
      if (wa < -1e-4 || wb < -1e-4 || wc < -1e-4) continue
      const near = z[a]! * wa + z[b]! * wb + z[c]! * wc
      const at = py * width + px
      if (near <= depth[at]!) continue
      depth[at] = near
      part[at] = id
      if (id === 0) continue
      const to = at * 3
      color[to] = tint[a * 3]! * wa + tint[b * 3]! * wb + tint[c * 3]! * wc
      color[to + 1] = tint[a * 3 + 1]! * wa + tint[b * 3 + 1]! * wb + tint[c * 3 + 1]! * wc
      color[to + 2] = tint[a * 3 + 2]! * wa + tint[b * 3 + 2]! * wb + tint[c * 3 + 2]! * wc
    }
  }
}

/** How strongly a point is covered by an ink line: at outlines, between parts and where one part folds over itself. */
function inkAt({ width, height, depth, part }: Plane, x: number, y: number, reach: number) {
  const at = y * width + x
  const [id, near] = [part[at]!, depth[at]!]
  let ink = 0
  for (let side = 0; side < 4; side++) {
    const dx = side === 0 ? reach : side === 1 ? -reach : 0
    const dy = side === 2 ? reach : side === 3 ? -reach : 0
    const [ox, oy] = [x + dx, y + dy]
    if (ox < 0 || oy < 0 || ox >= width || oy >= height) return 1
    const other = oy * width + ox
    if (part[other] === 0) {
      if (depth[other]! < near) return 1
      continue
    }
    const drop = near - depth[other]!
    if (drop > 5) return 1
    if (part[other] !== id && drop > 0.4) ink = Math.max(ink, 0.7)
  }
  return ink
}

/** Draws a solid into a picture, as if painted: soft light, ink lines, clear ground. */
export function render(mesh: Mesh, width: number, height: number, camera: Camera, look: Look = {}): Canvas {
  const detail = look.detail ?? 3
  const view = project(mesh, camera, detail, true)
  const box = bounds(view, mesh.vertexCount, width, height, detail)
  const canvas = createCanvas(width, height)
  if (!box) return canvas
  const plane: Plane = {
    width: box.width * detail,
    height: box.height * detail,
    depth: new Float32Array(box.width * detail * box.height * detail).fill(-1e9),
    part: new Uint16Array(box.width * detail * box.height * detail),
    color: new Uint8ClampedArray(box.width * detail * box.height * detail * 3),
  }
  shift(view, box.x * detail, box.y * detail)
  if (look.hidden) {
    const shadow = project(look.hidden, camera, detail, false)
    shift(shadow, box.x * detail, box.y * detail)
    fill(plane, look.hidden, shadow, false)
  }
  fill(plane, mesh, view, true)
  const pen = canvas.getContext('2d')
  const image = pen.createImageData(box.width, box.height)
  settle(plane, image.data, box.width, box.height, detail, look.ink ?? 0.72)
  pen.putImageData(image, box.x, box.y)
  return canvas
}

function bounds(view: View, count: number, width: number, height: number, detail: number) {
  let [left, top, right, bottom] = [width, height, 0, 0]
  for (let i = 0; i < count; i++) {
    left = Math.min(left, view.x[i]! / detail)
    right = Math.max(right, view.x[i]! / detail)
    top = Math.min(top, view.y[i]! / detail)
    bottom = Math.max(bottom, view.y[i]! / detail)
  }
  const [x, y] = [Math.max(0, Math.floor(left) - 1), Math.max(0, Math.floor(top) - 1)]
  const box = {
    x,
    y,
    width: Math.min(width, Math.ceil(right) + 1) - x,
    height: Math.min(height, Math.ceil(bottom) + 1) - y,
  }
  return box.width > 0 && box.height > 0 ? box : null
}

function shift(view: View, x: number, y: number) {
  for (let i = 0; i < view.x.length; i++) {
    view.x[i]! -= x
    view.y[i]! -= y
  }
}

/** Draws the lines and brings the fine points together to those of the picture. */
function settle(
  plane: Plane,
  out: Uint8ClampedArray,
  width: number,
  height: number,
  detail: number,
  strength: number,
) {
  const { part, color } = plane
  const reach = Math.max(1, Math.round(detail * 0.55))
  const all = detail * detail
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      let [r, g, b, seen] = [0, 0, 0, 0]
      for (let sy = 0; sy < detail; sy++) {
        for (let sx = 0; sx < detail; sx++) {
          const [px, py] = [x * detail + sx, y * detail + sy]
          const at = py * plane.width + px
          if (part[at] === 0) continue
          const left = 1 - inkAt(plane, px, py, reach) * strength
          r += color[at * 3]! * left + 8 * (1 - left)
          g += color[at * 3 + 1]! * left + 16 * (1 - left)
          b += color[at * 3 + 2]! * left + 22 * (1 - left)
          seen++
        }
      }
      if (seen === 0) continue
      const to = (y * width + x) * 4
      out[to] = r / seen
      out[to + 1] = g / seen
      out[to + 2] = b / seen
      out[to + 3] = (seen / all) * 255
    }
  }
}
