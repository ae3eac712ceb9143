import { createRequire } from 'node:module'
import { Path2D } from '@napi-rs/canvas'
import { drawCarved, type Pen } from './paint'
import type { Hue } from './palette'

interface IconSet {
  icons: Record<string, { body: string }>
  aliases?: Record<string, { parent: string }>
}

let iconSet: IconSet | null = null
const outlinesByName = new Map<string, Path2D>()

/** The outline of an icon from the icon set, in a box of 512 by 512. */
export function glyph(name: string) {
  const known = outlinesByName.get(name)
  if (known) return known
  iconSet ??= createRequire(import.meta.url)('@iconify-json/game-icons/icons.json') as IconSet
  const originalName = iconSet.aliases?.[name]?.parent ?? ''
  const icon = iconSet.icons[name] ?? iconSet.icons[originalName]
  if (!icon) throw new Error(`The icon set has no "${name}"`)
  const shape = new Path2D([...icon.body.matchAll(/ d="([^"]+)"/g)].map(match => match[1]).join(' '))
  outlinesByName.set(name, shape)
  return shape
}

/** The outline of an icon with its middle at (x, y), turned by degrees. */
export function placedGlyph(name: string, x: number, y: number, size: number, turn = 0) {
  const scale = size / 512
  const angle = (turn * Math.PI) / 180
  const cos = Math.cos(angle) * scale
  const sin = Math.sin(angle) * scale
  const placed = new Path2D()
  // The matrix turns and scales the icon about its middle, which is at (256, 256), and moves that to (x, y).
  placed.addPath(glyph(name), {
    a: cos,
    b: sin,
    c: -sin,
    d: cos,
    e: x - 256 * cos + 256 * sin,
    f: y - 256 * sin - 256 * cos,
  })
  return placed
}

/** Draws an icon of the icon set as carved metal, in the middle of the picture unless another place is given. */
export function drawGlyph(
  pen: Pen,
  name: string,
  size: number,
  {
    x = pen.canvas.width / 2,
    y = pen.canvas.height / 2,
    hue = 'gold' as Hue,
    turn = 0,
    rim = size / 22,
    shadow = size / 14,
  } = {},
) {
  const shape = placedGlyph(name, x, y, size, turn)
  drawCarved(pen, shape, { hue, top: y - size / 2, bottom: y + size / 2, rim, shadow })
}
