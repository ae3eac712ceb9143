import { createRequire } from 'node:module'
import { pathToFileURL } from 'node:url'
import { type Canvas, createCanvas } from '@napi-rs/canvas'
import type { FrameData } from '../../src/engine/Frame'
import { encode, type PictureKind } from './encode'

// The package declares its CommonJS entry as a module, so Node.js cannot load it. The real module lies beside it.
const packerModule = createRequire(import.meta.url)
  .resolve('maxrects-packer')
  .replace(/js$/, 'mjs')
const { MaxRectsPacker }: typeof import('maxrects-packer') = await import(pathToFileURL(packerModule).href)

/**
 * Space between two frames, in pixels. Half of it repeats the frame's own edge, so that stretched frames do not blend
 * with their neighbours.
 */
const GAP = 2

interface Rect {
  x: number
  y: number
  width: number
  height: number
}

/** The visible part of a picture, with a border of one transparent pixel where there is room for it. */
function visiblePart(picture: Canvas): Rect {
  const { width, height } = picture
  const { data } = picture.getContext('2d').getImageData(0, 0, width, height)
  let [left, top, right, bottom] = [width, height, -1, -1]
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (data[(y * width + x) * 4 + 3]! < 3) continue
      if (x < left) left = x
      if (x > right) right = x
      if (y < top) top = y
      if (y > bottom) bottom = y
    }
  }
  if (right < 0) return { x: 0, y: 0, width: 1, height: 1 }
  const [x, y] = [Math.max(0, left - 1), Math.max(0, top - 1)]
  return { x, y, width: Math.min(width, right + 2) - x, height: Math.min(height, bottom + 2) - y }
}

interface Packing {
  kind?: PictureKind
  trim?: boolean
  /** How many times larger the frames are drawn than they are shown. */
  density?: number
}

/**
 * Packs frames into one picture and writes the list of their places beside it. For a trimmed frame the list has its
 * offset in the untrimmed picture.
 */
export async function packAtlas(
  path: string,
  frames: Map<string, Canvas>,
  { kind = 'interface', trim = false, density }: Packing = {},
) {
  const packer = new MaxRectsPacker(4096, 4096, GAP, { smart: true, pot: false, square: false })
  for (const [name, picture] of frames) {
    const cut = trim ? visiblePart(picture) : { x: 0, y: 0, width: picture.width, height: picture.height }
    packer.add(cut.width + GAP, cut.height + GAP, { name, picture, cut })
  }
  const [bin, surplus] = packer.bins
  if (!bin || surplus) throw new Error(`The frames of ${path} do not fit into one picture`)

  const sheet = createCanvas(bin.width, bin.height)
  const pen = sheet.getContext('2d')
  const list: Record<string, FrameData> = {}
  for (const { x: left, y: top, data } of bin.rects) {
    const { name, picture, cut } = data as { name: string; picture: Canvas; cut: Rect }
    const { width, height } = cut
    const [x, y] = [left + GAP / 2, top + GAP / 2]
    pen.drawImage(picture, cut.x, cut.y, 1, height, x - 1, y, 1, height)
    pen.drawImage(picture, cut.x + width - 1, cut.y, 1, height, x + width, y, 1, height)
    pen.drawImage(picture, cut.x, cut.y, width, 1, x, y - 1, width, 1)
    pen.drawImage(picture, cut.x, cut.y + height - 1, width, 1, x, y + height, width, 1)
    pen.drawImage(picture, cut.x, cut.y, width, height, x, y, width, height)
    list[name] = { rect: { x, y, width, height }, density }
    if (width === picture.width && height === picture.height) continue
    list[name].offset = { x: cut.x, y: cut.y }
    list[name].originalSize = { width: picture.width, height: picture.height }
  }
  return new Map<string, Uint8Array>([
    [path, await encode(sheet, kind)],
    [path.replace(/\.png$/, '.plist'), Buffer.from(JSON.stringify(list))],
  ])
}
