import { createRequire } from 'node:module'
import { pathToFileURL } from 'node:url'
import { type Canvas, createCanvas } from '@napi-rs/canvas'
import type { FrameData } from '../../src/engine/Frame'
import { encode, type PictureKind } from './encode'
import type { Pen } from './paint'

// The package declares its CommonJS entry as a module, so Node.js cannot load it. The real module lies beside it.
const packerModule = createRequire(import.meta.url)
  .resolve('maxrects-packer')
  .replace(/js$/, 'mjs')
const { MaxRectsPacker }: typeof import('maxrects-packer') = await import(pathToFileURL(packerModule).href)

/**
 * Space between two frames, in pixels. Half of it repeats the frame's own edge, so that stretched frames do not blend
 * with their neighbours.
 */
const FRAME_GAP = 2

interface Rect {
  x: number
  y: number
  width: number
  height: number
}

/** Pixels with less opacity than this, from 0 to 255, count as invisible. */
const MIN_OPACITY = 3

/** The visible part of a picture, with a border of one transparent pixel where there is room for it. */
function visiblePart(picture: Canvas): Rect {
  const { width, height } = picture
  const { data } = picture.getContext('2d').getImageData(0, 0, width, height)
  let left = width
  let top = height
  let right = -1
  let bottom = -1
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (data[(y * width + x) * 4 + 3]! < MIN_OPACITY) continue
      if (x < left) left = x
      if (x > right) right = x
      if (y < top) top = y
      if (y > bottom) bottom = y
    }
  }
  const isEmpty = right < 0
  if (isEmpty) return { x: 0, y: 0, width: 1, height: 1 }
  const x = Math.max(0, left - 1)
  const y = Math.max(0, top - 1)
  return { x, y, width: Math.min(width, right + 2) - x, height: Math.min(height, bottom + 2) - y }
}

interface Packing {
  kind?: PictureKind
  trim?: boolean
  /** How many times larger the frames are drawn than they are shown. */
  density?: number
}

/** A picture for an atlas, and the part of it that is stored. */
interface Frame {
  name: string
  picture: Canvas
  part: Rect
}

/**
 * Packs frames into one picture and writes the list of their places beside it. For a trimmed frame the list has its
 * offset in the untrimmed picture.
 */
export async function packAtlas(
  path: string,
  pictures: Map<string, Canvas>,
  { kind = 'interface', trim = false, density }: Packing = {},
) {
  const packer = new MaxRectsPacker(4096, 4096, FRAME_GAP, { smart: true, pot: false, square: false })
  for (const [name, picture] of pictures) {
    const whole = { x: 0, y: 0, width: picture.width, height: picture.height }
    const part = trim ? visiblePart(picture) : whole
    packer.add(part.width + FRAME_GAP, part.height + FRAME_GAP, { name, picture, part } satisfies Frame)
  }
  const [bin, surplus] = packer.bins
  if (!bin || surplus) throw new Error(`The frames of ${path} do not fit into one picture`)

  const sheet = createCanvas(bin.width, bin.height)
  const list: Record<string, FrameData> = {}
  for (const { x: left, y: top, data } of bin.rects) {
    const frame = data as Frame
    const x = left + FRAME_GAP / 2
    const y = top + FRAME_GAP / 2
    drawWithRepeatedEdge(sheet.getContext('2d'), frame, x, y)
    list[frame.name] = describeFrame(frame, x, y, density)
  }
  return new Map<string, Uint8Array>([
    [path, await encode(sheet, kind)],
    [path.replace(/\.png$/, '.plist'), Buffer.from(JSON.stringify(list))],
  ])
}

/** Draws a frame, and its outermost pixels once more on each side. */
function drawWithRepeatedEdge(pen: Pen, { picture, part }: Frame, x: number, y: number) {
  const { width, height } = part
  const right = part.x + width - 1
  const bottom = part.y + height - 1
  pen.drawImage(picture, part.x, part.y, 1, height, x - 1, y, 1, height)
  pen.drawImage(picture, right, part.y, 1, height, x + width, y, 1, height)
  pen.drawImage(picture, part.x, part.y, width, 1, x, y - 1, width, 1)
  pen.drawImage(picture, part.x, bottom, width, 1, x, y + height, width, 1)
  pen.drawImage(picture, part.x, part.y, width, height, x, y, width, height)
}

/** The entry of a frame in the atlas' list, as the client reads it. */
function describeFrame({ picture, part }: Frame, x: number, y: number, density?: number): FrameData {
  const { width, height } = part
  const rect = { x, y, width, height }
  const isWhole = width === picture.width && height === picture.height
  if (isWhole) return { rect, density }
  const originalSize = { width: picture.width, height: picture.height }
  return { rect, density, offset: { x: part.x, y: part.y }, originalSize }
}
