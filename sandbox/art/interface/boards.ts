import { Path2D } from '@napi-rs/canvas'
import {
  drawMetalEdge,
  fillPicture,
  fillShape,
  horizontalGradient,
  metalGradient,
  type Paint,
  type Pen,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { type Hue, palette } from '../palette'
import { circle, insetCircle, insetRect, roundRect } from '../shapes'
import type { FrameBook } from './FrameBook'

interface BoardLook {
  fill?: string
  /** The colour towards which the board darkens at its edge. */
  edge?: string
  /** The colour of the metal line around the board, and its width. */
  hue?: Hue
  line?: number
  radius?: number
  /** A second, thin line inside the metal edge, as on lacquered boxes. */
  inner?: boolean
  corners?: 'meander' | 'cloud'
}

/** Draws the ornament of an upper left corner. `at` is its distance from the left edge and from the upper edge. */
type DrawCorner = (pen: Pen, at: number, size: number) => void

const cornerColor = withOpacity(palette.goldLight, 0.85)
/** Ornaments end before the content of a window, which begins 24 points from its edge. */
const CORNER_SIZE = 14

/** A meander pattern, as on lacquer work. */
const drawMeander: DrawCorner = (pen, at, size) => {
  const step = size / 4
  pen.strokeStyle = cornerColor
  pen.lineWidth = 1.5
  pen.lineCap = 'square'
  pen.lineJoin = 'miter'
  pen.beginPath()
  pen.moveTo(at + size * 1.6, at)
  pen.lineTo(at, at)
  pen.lineTo(at, at + size * 1.6)
  pen.moveTo(at + step * 3.4, at + step * 1.3)
  pen.lineTo(at + step * 1.3, at + step * 1.3)
  pen.lineTo(at + step * 1.3, at + step * 3.4)
  pen.lineTo(at + step * 2.6, at + step * 3.4)
  pen.lineTo(at + step * 2.6, at + step * 2.4)
  pen.stroke()
}

const drawCloudCorner: DrawCorner = (pen, at, boardSize) => {
  const size = boardSize * 1.3
  pen.strokeStyle = cornerColor
  pen.lineWidth = 1.6
  pen.lineCap = 'round'
  pen.beginPath()
  pen.moveTo(at + size * 1.5, at)
  pen.quadraticCurveTo(at + size * 0.3, at, at + size * 0.25, at + size * 0.25)
  pen.quadraticCurveTo(at, at + size * 0.3, at, at + size * 1.5)
  pen.moveTo(at + size * 0.62, at + size * 0.3)
  pen.arc(at + size * 0.46, at + size * 0.46, size * 0.22, -0.9, 3.9)
  pen.stroke()
}

/** Paints all four corners of the picture. `paint` draws the upper left one, which is mirrored for the others. */
function paintCorners(pen: Pen, paint: Paint) {
  const { width, height } = pen.canvas
  const paintMirrored = (scaleX: 1 | -1, scaleY: 1 | -1) =>
    withSavedState(pen, () => {
      pen.translate(scaleX < 0 ? width : 0, scaleY < 0 ? height : 0)
      pen.scale(scaleX, scaleY)
      paint(pen)
    })
  paintMirrored(1, 1)
  paintMirrored(-1, 1)
  paintMirrored(1, -1)
  paintMirrored(-1, -1)
}

/** Fills the picture with a board that can be stretched, since its middle row and column have no pattern. */
export function drawBoard(pen: Pen, look: BoardLook) {
  const { fill = palette.inkJade, edge = palette.ink, hue = 'gold', radius = 8, line = 2 } = look
  const shortSide = Math.min(pen.canvas.width, pen.canvas.height)
  const outline = insetRect(pen, 1, radius)
  withSavedState(pen, () => {
    fillShape(pen, outline, fill)
    pen.clip(outline)
    // The edge darkens inwards. It must end before the middle, which is stretched.
    const depth = shortSide * 0.22
    pen.filter = `blur(${(depth / 3).toFixed(1)}px)`
    strokeShape(pen, outline, withOpacity(edge, 0.85), depth)
  })
  withSavedState(pen, () => {
    strokeShape(pen, insetRect(pen, line / 2 + 0.5, radius), palette.inkDeep, line + 2)
    strokeShape(pen, insetRect(pen, line / 2 + 1, radius - 1), metalGradient(pen, hue), line)
    if (look.inner) {
      const innerLine = insetRect(pen, line + 4.5, Math.max(2, radius - 4))
      strokeShape(pen, innerLine, withOpacity(palette.gold, 0.35), 1)
    }
  })
  if (look.corners === 'meander') paintCorners(pen, () => drawMeander(pen, line + 7.5, CORNER_SIZE))
  if (look.corners === 'cloud') paintCorners(pen, () => drawCloudCorner(pen, line + 7, CORNER_SIZE))
}

/** A dark strip that fades out at both ends, for texts over the scene. `reach` is the part that fades at each end. */
export function drawFadingStrip(pen: Pen, { reach = 0.4, opacity = 0.82, hasGoldLines = true } = {}) {
  const { width, height } = pen.canvas
  const fadingColor = (color: string, strength: number) =>
    horizontalGradient(pen, 0, width, [
      [0, withOpacity(color, 0)],
      [reach, withOpacity(color, strength)],
      [1 - reach, withOpacity(color, strength)],
      [1, withOpacity(color, 0)],
    ])
  pen.fillStyle = fadingColor(palette.ink, opacity)
  pen.fillRect(0, 1, width, height - 2)
  if (!hasGoldLines) return
  pen.fillStyle = fadingColor(palette.gold, 0.9)
  pen.fillRect(0, 0, width, 1.5)
  pen.fillRect(0, height - 1.5, width, 1.5)
}

interface BubbleLook {
  top: string
  bottom: string
  hue: Hue
  tail: 'left' | 'right'
  tailY: number
}

const BUBBLE_EDGE = { rimWidth: 3, metalWidth: 1.5 }

/** The speech bubble of a chat message. Its tail points to the picture of the player who wrote it. */
function drawChatBubble(pen: Pen, look: BubbleLook) {
  const { width, height } = pen.canvas
  if (look.tail === 'right') {
    pen.translate(width, 0)
    pen.scale(-1, 1)
  }
  const shape = chatBubble({ left: 10, top: 2, right: width - 2, bottom: height - 2 }, look.tailY)
  fillShape(pen, shape, verticalGradient(pen, 0, height, [look.top, look.bottom, look.bottom]))
  drawMetalEdge(pen, shape, { ...BUBBLE_EDGE, hue: look.hue })
}

interface Edges {
  left: number
  top: number
  right: number
  bottom: number
}

/** A rounded rectangle with a tail at its left side. */
function chatBubble({ left, top, right, bottom }: Edges, tailY: number) {
  const radius = 8
  const shape = new Path2D()
  shape.moveTo(left + radius, top)
  shape.lineTo(right - radius, top)
  shape.quadraticCurveTo(right, top, right, top + radius)
  shape.lineTo(right, bottom - radius)
  shape.quadraticCurveTo(right, bottom, right - radius, bottom)
  shape.lineTo(left + radius, bottom)
  shape.quadraticCurveTo(left, bottom, left, bottom - radius)
  // The tail, whose tip is 8 pixels to the left.
  shape.lineTo(left, tailY + 6)
  shape.lineTo(left - 8, tailY - 3)
  shape.lineTo(left, tailY - 4)
  shape.lineTo(left, top + radius)
  shape.quadraticCurveTo(left, top, left + radius, top)
  shape.closePath()
  return shape
}

/** The speech bubble over a character's head, for light text. Its tail points down to the speaker. */
function drawOverheadBubble(pen: Pen) {
  const { width, height } = pen.canvas
  const shape = overheadBubble({ left: 2, top: 2, right: width - 2, bottom: height - 19 })
  fillShape(pen, shape, withOpacity('#10262a', 0.9))
  drawMetalEdge(pen, shape, BUBBLE_EDGE)
}

/** A rounded rectangle with a tail at its lower side. */
function overheadBubble({ left, top, right, bottom }: Edges) {
  const radius = 9
  const shape = new Path2D()
  shape.moveTo(left + radius, top)
  shape.arcTo(right, top, right, bottom, radius)
  shape.arcTo(right, bottom, left, bottom, radius)
  // The tail, whose tip is 16 pixels lower.
  shape.lineTo(38, bottom)
  shape.lineTo(37, bottom + 16)
  shape.lineTo(23, bottom)
  shape.arcTo(left, bottom, left, top, radius)
  shape.arcTo(left, top, right, top, radius)
  shape.closePath()
  return shape
}

/** Boards, cells and speech bubbles, of which panels are built. */
export function drawBoards(book: FrameBook) {
  drawPlainBoards(book)
  drawFramedBoards(book)
  drawBubbles(book)
  drawCells(book)
}

function drawPlainBoards(book: FrameBook) {
  book.draw('board/ui_alphaBoard.png', 60, 60, () => {})
  book.draw('board/ui_blackBoard.png', 10, 10, pen => fillPicture(pen, '#000000'))
  // Behind windows that cover the whole world: a night sky, a little lighter half-way up.
  book.draw('board/ui_nightBoard.png', 9, 321, pen =>
    fillPicture(pen, verticalGradient(pen, 0, 321, ['#040a0d', '#0f2425', '#040a0d'])),
  )
  // A shade at the lower edge of a picture, so that text on it can be read. Only its upper half fades out.
  book.draw('board/ui_shadeBoard.png', 9, 81, pen =>
    fillPicture(pen, verticalGradient(pen, 0, 81, withOpacities('#050b0d', 0, 0.7, 0.75))),
  )
}

function drawFramedBoards(book: FrameBook) {
  const drawFrame = (name: string, width: number, height: number, look: BoardLook) =>
    book.draw(`board/${name}.png`, width, height, pen => drawBoard(pen, look))
  const lacquered = { inner: true, corners: 'meander' } as const

  // Behind text fields and lists.
  drawFrame('ui_board3', 41, 41, { fill: '#0a1517', edge: '#000000', hue: 'jade', radius: 6, line: 1.5 })
  // Behind tips and menus, which float over other windows.
  drawFrame('ui_board6', 81, 81, {
    fill: '#10262a',
    edge: palette.inkDeep,
    radius: 10,
    line: 2.5,
    ...lacquered,
  })
  // Rows of lists and tabs: unselected and selected.
  drawFrame('ui_board7', 61, 61, { fill: '#1b3836', edge: '#0c1d1e', hue: 'jade', radius: 7, line: 1.5 })
  drawFrame('ui_board8', 61, 61, { fill: '#235a4e', edge: '#0f3531', radius: 7, line: 2.5, inner: true })
  // Drop-down lists.
  drawFrame('ui_board9', 41, 41, { fill: '#0d1f22', edge: palette.inkDeep, radius: 6 })
  // A field in which the player types.
  drawFrame('ui_board11', 103, 37, { fill: '#0a1517', edge: '#000000', radius: 8, line: 1.5 })
  // The glowing frame around what the tutorial points at.
  book.draw('board/ui_board15.png', 31, 31, pen => {
    pen.shadowColor = '#ffdf70'
    pen.shadowBlur = 6
    strokeShape(pen, insetRect(pen, 5, 5), '#ffe98a', 3)
  })
  // The frame of a whole panel, a quiet area inside it, and parchment for letters and long texts.
  const panelFrame = { fill: '#142c2e', edge: palette.inkDeep, radius: 12, line: 3.5, ...lacquered }
  drawFrame('ui_panelBoard', 121, 121, panelFrame)
  // Without ornaments, for windows with buttons or pictures in their corners.
  drawFrame('ui_plainBoard', 121, 121, { ...panelFrame, corners: undefined })
  drawFrame('ui_innerBoard', 61, 61, { fill: '#0e2023', edge: palette.inkDeep, hue: 'jade', line: 1.2 })
  drawFrame('ui_paperBoard', 81, 81, {
    fill: palette.parchment,
    edge: '#a27d47',
    line: 2.5,
    corners: 'cloud',
  })
}

function drawBubbles(book: FrameBook) {
  // Messages of the player, of others, and of VIPs.
  const own = { top: '#7a5a2a', bottom: '#4d3615', hue: 'gold', tail: 'right' } as const
  const others = { top: '#24504d', bottom: '#173634', hue: 'jade', tail: 'left' } as const
  const vip = { top: '#6d3fa8', bottom: '#3a2168', hue: 'gold', tail: 'left' } as const
  const drawFrame = (name: string, width: number, height: number, look: BubbleLook) =>
    book.draw(`board/${name}.png`, width, height, pen => drawChatBubble(pen, look))
  drawFrame('ui_chatBoard', 51, 77, { ...own, tailY: 22 })
  drawFrame('ui_chatBoard1', 61, 77, { ...others, tailY: 22 })
  drawFrame('ui_chatBoard2', 61, 77, { ...vip, tailY: 22 })
  drawFrame('ui_voiceBoard1', 61, 45, { ...others, tailY: 20 })
  drawFrame('ui_voiceBoard2', 51, 45, { ...own, tailY: 20 })
  book.draw('board/ui_peChatBoard.png', 81, 51, drawOverheadBubble)
}

function drawCells(book: FrameBook) {
  book.draw('cell/ui_cell1.png', 82, 82, drawCell)
  book.draw('cell/ui_cell2.png', 86, 86, drawCell)
  book.draw('cell/ui_cell3.png', 118, 118, drawRoundCell)
  book.draw('cell/ui_cell4.png', 90, 90, drawRoundCell)
  book.draw('cell/ui_cell5.png', 92, 92, drawRoundCell)
}

/** The background of an item: a shallow tray of dark lacquer. */
function drawCell(pen: Pen) {
  const size = pen.canvas.width
  const tray = insetRect(pen, 2, 9)
  const lacquer = ['#2c4f4c', '#162b2c', '#0a1517']
  fillShape(pen, tray, radialGradient(pen, size * 0.42, size * 0.38, size * 0.75, lacquer))
  withSavedState(pen, () => {
    pen.clip(tray)
    // A shadow along the left edge, and a weaker one along all edges.
    strokeShape(pen, roundRect(2, 0, size, size + 4, 9), withOpacity('#000000', 0.35), 12)
    strokeShape(pen, tray, withOpacity('#000000', 0.3), 6)
  })
  drawMetalEdge(pen, tray, { rimWidth: 4.5, metalWidth: 2.2 })
  paintCorners(pen, () => fillShape(pen, new Path2D('M6 6 H15 L6 15 Z'), palette.goldLight))
}

/** A round cell with a golden stud on each side. */
function drawRoundCell(pen: Pen) {
  const middle = pen.canvas.width / 2
  const disc = insetCircle(pen, 5)
  const lacquer = ['#2b5552', '#11292b', '#081214']
  fillShape(pen, disc, radialGradient(pen, middle * 0.85, middle * 0.75, middle, lacquer))
  drawMetalEdge(pen, disc, { rimWidth: 8, metalWidth: 4.5 })
  strokeShape(pen, insetCircle(pen, 10), withOpacity(palette.goldLight, 0.4), 1)
  for (let i = 0; i < 4; i++) {
    const angle = (Math.PI / 2) * i
    const x = middle + Math.cos(angle) * (middle - 5)
    const y = middle + Math.sin(angle) * (middle - 5)
    fillShape(pen, circle(x, y, 2.6), palette.goldPale)
  }
}
