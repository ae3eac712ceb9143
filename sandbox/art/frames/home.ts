import { type Random, seededRandom } from '../../seededRandom'
import { cropMesh } from '../effects/plants'
import { drawMesh } from '../effects/solids'
import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal, drawMenuTile } from '../interface/icons'
import {
  fillShape,
  linearGradient,
  mixColors,
  type Pen,
  strokeShape,
  verticalGradient,
  withOpacity,
  withSavedState,
} from '../paint'
import type { Hue } from '../palette'
import { line, type Point, polygon, roundRect } from '../shapes'

/** What a player can do in a garden, such as sowing and harvesting. */
const gardenActions: readonly (readonly [name: string, glyph: string, background: Hue])[] = [
  ['bozhong', 'plant-seed', 'jade'],
  ['caiji', 'grab', 'cinnabar'],
  ['jiaoshui', 'watering-can', 'azure'],
  ['jiasu', 'fast-forward-button', 'violet'],
  ['fumo', 'magic-palm', 'violet'],
  ['weiyang', 'bowl-of-rice', 'jade'],
  ['shoulie', 'bow-arrow', 'cinnabar'],
  ['shouhuo', 'basket', 'jade'],
]

export default (book: FrameBook) => {
  for (const [name, glyph, background] of gardenActions) {
    book.draw(`icon/home_${name}.png`, 84, 84, pen => {
      drawMedal(pen, background)
      drawGlyph(pen, glyph, 48)
    })
  }
  book.draw('icon/home_back.png', 72, 72, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'house', 40, { y: 35 })
  })
  drawMenuTile(book, 'icon/home_rules.png', 'scroll-unfurled', '说明', 'azure')
  drawMenuTile(book, 'icon/home_alchemy.png', 'cauldron', '炼丹', 'cinnabar')
  drawMenuTile(book, 'icon/home_soil.png', 'upgrade', '进阶', 'jade')
  for (const kind of [0, 1, 2]) {
    const ripeCrop = cropMesh(kind, 2)
    book.draw(`icon/ui_seedIcon_${kind + 1}.png`, 48, 48, pen =>
      drawMesh(pen, ripeCrop, { x: 24, y: 42, scale: 0.68, turn: 12, tilt: 26 }),
    )
  }
  book.draw('icon/home_land1.png', FIELD.width, FIELD.height, drawPloughedField)
  book.draw('icon/home_land2.png', FIELD.width, FIELD.height, drawLockedField)
  book.draw('icon/home_landMark.png', 44, 52, drawLockSign)
}

/** A field is a flat diamond, below which one sees the edge of its soil. */
const FIELD = { width: 110, height: 64, edgeHeight: 8 }

/** The outline of the field. `drop` moves it down, `inset` makes it smaller. */
function fieldShape({ drop = 0, inset = 0 } = {}) {
  const { width, height, edgeHeight } = FIELD
  const middleY = (height - edgeHeight) / 2 + drop
  return polygon([
    [width / 2, 1 + inset + drop],
    [width - 1 - inset * 2, middleY],
    [width / 2, height - edgeHeight - 1 - inset + drop],
    [1 + inset * 2, middleY],
  ])
}

interface FieldColors {
  light: string
  deep: string
  border: string
}

/** Draws the ground of a field, and what grows on it. */
function drawField(pen: Pen, { light, deep, border }: FieldColors, paintSurface: () => void) {
  const surface = fieldShape({ inset: 4 })
  fillShape(pen, fieldShape({ drop: FIELD.edgeHeight }), mixColors(deep, '#1a0f08', 0.55))
  fillShape(pen, fieldShape(), border)
  fillShape(pen, surface, linearGradient(pen, 0, 0, FIELD.width, FIELD.height, [light, deep]))
  withSavedState(pen, () => {
    pen.clip(surface)
    pen.lineCap = 'round'
    paintSurface()
  })
}

/** Draws short strokes all over a field, in lighter and darker shades of its colours. */
function drawStrokes(pen: Pen, { light, deep }: FieldColors, seed: number, tipOf: (random: Random) => Point) {
  const random = seededRandom(seed)
  for (let i = 0; i < 90; i++) {
    const x = random() * FIELD.width
    const y = random() * FIELD.height
    const color = random() < 0.5 ? mixColors(light, '#ffffff', 0.25) : mixColors(deep, '#000000', 0.3)
    const [tipX, tipY] = tipOf(random)
    strokeShape(pen, line([x, y], [x + tipX, y + tipY]), withOpacity(color, 0.5), 1.4)
  }
}

function drawPloughedField(pen: Pen) {
  const colors = { light: '#a5713f', deep: '#6b4020', border: '#c9a26a' }
  drawField(pen, colors, () => {
    drawFurrows(pen)
    drawStrokes(pen, colors, 5, () => [3, 1])
  })
}

/** A field that the player cannot use yet is overgrown. */
function drawLockedField(pen: Pen) {
  const colors = { light: '#8ea457', deep: '#566b34', border: '#9aa77a' }
  drawField(pen, colors, () => drawStrokes(pen, colors, 8, random => [random() * 3 - 1, -(3 + random() * 4)]))
}

/** Dark furrows, each with a light line above it. */
function drawFurrows(pen: Pen) {
  for (let i = -4; i <= 4; i++) {
    const x = FIELD.width / 2 + i * 12
    const y = (FIELD.height - FIELD.edgeHeight) / 2 - i * 6
    const furrowAt = (middleY: number) => line([x - 56, middleY - 28], [x + 56, middleY + 28])
    strokeShape(pen, furrowAt(y), withOpacity('#4a2a13', 0.65), 2.6)
    strokeShape(pen, furrowAt(y - 3), withOpacity('#c58e57', 0.65), 2.6)
  }
}

/** A padlock on a board: this field opens at a higher level. */
function drawLockSign(pen: Pen) {
  pen.fillStyle = '#4d3018'
  pen.fillRect(19, 26, 6, 25)
  const board = roundRect(3, 4, 38, 30, 5)
  fillShape(pen, board, verticalGradient(pen, 4, 34, ['#c08a50', '#7d5026']))
  strokeShape(pen, board, '#3a2210', 2.4)
  drawGlyph(pen, 'padlock', 24, { x: 22, y: 19 })
}
