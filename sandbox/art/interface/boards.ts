import { Path2D } from '@napi-rs/canvas'
import {
  fillShape,
  horizontalGradient,
  metalGradient,
  type Paint,
  type Pen,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
} from '../paint'
import { type Hue, palette } from '../palette'
import type { FrameBook } from './FrameBook'

interface BoardLook {
  fill?: string
  edge?: string
  hue?: Hue
  radius?: number
  line?: number
  /** A second, thin line inside the metal edge, as on lacquered boxes. */
  inner?: boolean
  corners?: 'meander' | 'cloud' | 'none'
  opacity?: number
}

/** A meander pattern, as on lacquer work, for the upper left corner. */
function drawMeander(pen: Pen, at: number, size: number, color: string) {
  const s = size / 4
  pen.strokeStyle = color
  pen.lineWidth = 1.5
  pen.lineCap = 'square'
  pen.lineJoin = 'miter'
  pen.beginPath()
  pen.moveTo(at + size * 1.6, at)
  pen.lineTo(at, at)
  pen.lineTo(at, at + size * 1.6)
  pen.moveTo(at + s * 3.4, at + s * 1.3)
  pen.lineTo(at + s * 1.3, at + s * 1.3)
  pen.lineTo(at + s * 1.3, at + s * 3.4)
  pen.lineTo(at + s * 2.6, at + s * 3.4)
  pen.lineTo(at + s * 2.6, at + s * 2.4)
  pen.stroke()
}

function drawCloudCorner(pen: Pen, at: number, size: number, color: string) {
  pen.strokeStyle = color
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

export function paintCorners(pen: Pen, width: number, height: number, paint: Paint) {
  for (const [sx, sy] of [
    [1, 1],
    [-1, 1],
    [1, -1],
    [-1, -1],
  ] as const) {
    withPen(pen, () => {
      pen.translate(sx < 0 ? width : 0, sy < 0 ? height : 0)
      pen.scale(sx, sy)
      paint(pen)
    })
  }
}

/** A board that can be stretched, since its middle row and column have no pattern. */
export function drawBoard(pen: Pen, width: number, height: number, look: BoardLook = {}) {
  const { fill = palette.inkJade, edge = palette.ink, hue = 'gold', radius = 8, line = 2 } = look
  const outer = roundRect(1, 1, width - 2, height - 2, radius)
  withPen(pen, () => {
    pen.globalAlpha = look.opacity ?? 1
    fillShape(pen, outer, fill)
    pen.globalAlpha = 1
    pen.clip(outer)
    // The edge darkens inwards. It must end before the middle, which is stretched.
    const depth = Math.min(width, height) * 0.22
    pen.filter = `blur(${(depth / 3).toFixed(1)}px)`
    strokeShape(pen, outer, withOpacity(edge, 0.85), depth)
  })
  withPen(pen, () => {
    strokeShape(
      pen,
      roundRect(line / 2 + 0.5, line / 2 + 0.5, width - line - 1, height - line - 1, radius),
      palette.inkDeep,
      line + 2,
    )
    strokeShape(
      pen,
      roundRect(line / 2 + 1, line / 2 + 1, width - line - 2, height - line - 2, radius - 1),
      metalGradient(pen, width, height, hue),
      line,
    )
    if (look.inner) {
      strokeShape(
        pen,
        roundRect(
          line + 4.5,
          line + 4.5,
          width - line * 2 - 9,
          height - line * 2 - 9,
          Math.max(2, radius - 4),
        ),
        withOpacity(palette.gold, 0.35),
        1,
      )
    }
  })
  const size = Math.min(width, height) * 0.17
  if (look.corners === 'meander') {
    paintCorners(pen, width, height, corner =>
      drawMeander(corner, line + 8.5, size, withOpacity(palette.goldLight, 0.85)),
    )
  }
  if (look.corners === 'cloud') {
    paintCorners(pen, width, height, corner =>
      drawCloudCorner(corner, line + 7, size * 1.3, withOpacity(palette.goldLight, 0.85)),
    )
  }
}

/** A dark strip that fades out at both ends, for texts over the scene. */
export function drawFadingStrip(
  pen: Pen,
  width: number,
  height: number,
  { reach = 0.4, opacity = 0.82, gold = true } = {},
) {
  const ends = (color: string, strength: number) =>
    horizontalGradient(pen, 0, width, [
      [0, withOpacity(color, 0)],
      [reach, withOpacity(color, strength)],
      [1 - reach, withOpacity(color, strength)],
      [1, withOpacity(color, 0)],
    ])
  pen.fillStyle = ends(palette.ink, opacity)
  pen.fillRect(0, 1, width, height - 2)
  if (!gold) return
  pen.fillStyle = ends(palette.gold, 0.9)
  pen.fillRect(0, 0, width, 1.5)
  pen.fillRect(0, height - 1.5, width, 1.5)
}

interface BubbleLook {
  fill: readonly [string, string]
  hue: Hue
  tail: 'left' | 'right'
  tailY: number
}

function drawBubble(pen: Pen, width: number, height: number, { fill, hue, tail, tailY }: BubbleLook) {
  const shape = new Path2D()
  if (tail === 'right') {
    pen.translate(width, 0)
    pen.scale(-1, 1)
  }
  const [left, top, right, bottom, r] = [10, 2, width - 2, height - 2, 8]
  shape.moveTo(left + r, top)
  shape.lineTo(right - r, top)
  shape.quadraticCurveTo(right, top, right, top + r)
  shape.lineTo(right, bottom - r)
  shape.quadraticCurveTo(right, bottom, right - r, bottom)
  shape.lineTo(left + r, bottom)
  shape.quadraticCurveTo(left, bottom, left, bottom - r)
  shape.lineTo(left, tailY + 6)
  shape.lineTo(2, tailY - 3)
  shape.lineTo(left, tailY - 4)
  shape.lineTo(left, top + r)
  shape.quadraticCurveTo(left, top, left + r, top)
  shape.closePath()
  fillShape(pen, shape, verticalGradient(pen, 0, height, [fill[0], fill[1], fill[1]]))
  strokeShape(pen, shape, palette.inkDeep, 3)
  strokeShape(pen, shape, metalGradient(pen, width, height, hue), 1.5)
}

/** The speech bubble over a character's head, for light text. Its tail points down to the speaker. */
function drawOverheadBubble(pen: Pen, width: number, height: number) {
  const shape = new Path2D()
  const [left, top, right, bottom, r] = [2, 2, width - 2, height - 19, 9]
  shape.moveTo(left + r, top)
  shape.arcTo(right, top, right, bottom, r)
  shape.arcTo(right, bottom, left, bottom, r)
  shape.lineTo(38, bottom)
  shape.lineTo(37, height - 3)
  shape.lineTo(23, bottom)
  shape.arcTo(left, bottom, left, top, r)
  shape.arcTo(left, top, right, top, r)
  shape.closePath()
  fillShape(pen, shape, withOpacity('#10262a', 0.9))
  strokeShape(pen, shape, palette.inkDeep, 3)
  strokeShape(pen, shape, metalGradient(pen, width, height), 1.5)
}

/** Boards, cells and speech bubbles, of which panels are built. */
export function drawBoards(book: FrameBook) {
  book.draw('board/ui_alphaBoard.png', 60, 60, () => {})
  book.draw('board/ui_blackBoard.png', 10, 10, pen => {
    pen.fillStyle = '#000000'
    pen.fillRect(0, 0, 10, 10)
  })
  // Behind windows that cover the whole world: a night sky, a little lighter half-way up.
  book.draw('board/ui_nightBoard.png', 9, 321, pen => {
    pen.fillStyle = verticalGradient(pen, 0, 321, ['#040a0d', '#0f2425', '#040a0d'])
    pen.fillRect(0, 0, 9, 321)
  })
  // A shade at the lower edge of a picture, so that text on it can be read. Only its upper half fades out.
  book.draw('board/ui_shadeBoard.png', 9, 81, pen => {
    pen.fillStyle = verticalGradient(pen, 0, 81, withOpacities('#050b0d', 0, 0.7, 0.75))
    pen.fillRect(0, 0, 9, 81)
  })
  // Behind text fields and lists.
  book.draw('board/ui_board3.png', 41, 41, pen =>
    drawBoard(pen, 41, 41, { fill: '#0a1517', edge: '#000000', hue: 'jade', radius: 6, line: 1.5 }),
  )
  // Behind tips and menus, which float over other windows.
  book.draw('board/ui_board6.png', 81, 81, pen =>
    drawBoard(pen, 81, 81, {
      fill: '#10262a',
      edge: palette.inkDeep,
      radius: 10,
      line: 2.5,
      inner: true,
      corners: 'meander',
    }),
  )
  // Rows of lists and tabs: unselected and selected.
  book.draw('board/ui_board7.png', 61, 61, pen => {
    drawBoard(pen, 61, 61, { fill: '#1b3836', edge: '#0c1d1e', hue: 'jade', radius: 7, line: 1.5 })
  })
  book.draw('board/ui_board8.png', 61, 61, pen => {
    drawBoard(pen, 61, 61, { fill: '#235a4e', edge: '#0f3531', radius: 7, line: 2.5, inner: true })
  })
  book.draw('board/ui_board9.png', 41, 41, pen =>
    drawBoard(pen, 41, 41, { fill: '#0d1f22', edge: palette.inkDeep, radius: 6, line: 2 }),
  )
  // A field in which the player types.
  book.draw('board/ui_board11.png', 103, 37, pen => {
    drawBoard(pen, 103, 37, { fill: '#0a1517', edge: '#000000', hue: 'gold', radius: 8, line: 1.5 })
  })
  book.draw('board/ui_board15.png', 31, 31, pen => {
    pen.shadowColor = '#ffdf70'
    pen.shadowBlur = 6
    strokeShape(pen, roundRect(5, 5, 21, 21, 5), '#ffe98a', 3)
  })
  // The frame of a whole panel, a quiet area inside it, and parchment for letters and long texts.
  book.draw('board/ui_panelBoard.png', 121, 121, pen =>
    drawBoard(pen, 121, 121, {
      fill: '#142c2e',
      edge: palette.inkDeep,
      radius: 12,
      line: 3.5,
      inner: true,
      corners: 'meander',
    }),
  )
  book.draw('board/ui_innerBoard.png', 61, 61, pen =>
    drawBoard(pen, 61, 61, { fill: '#0e2023', edge: palette.inkDeep, hue: 'jade', radius: 8, line: 1.2 }),
  )
  book.draw('board/ui_paperBoard.png', 81, 81, pen =>
    drawBoard(pen, 81, 81, {
      fill: palette.parchment,
      edge: '#a27d47',
      radius: 8,
      line: 2.5,
      corners: 'cloud',
    }),
  )

  const quiet = ['#24504d', '#173634'] as const
  const own = ['#7a5a2a', '#4d3615'] as const
  book.draw('board/ui_chatBoard.png', 51, 77, pen =>
    drawBubble(pen, 51, 77, { fill: own, hue: 'gold', tail: 'right', tailY: 22 }),
  )
  book.draw('board/ui_chatBoard1.png', 61, 77, pen =>
    drawBubble(pen, 61, 77, { fill: quiet, hue: 'jade', tail: 'left', tailY: 22 }),
  )
  book.draw('board/ui_chatBoard2.png', 61, 77, pen =>
    drawBubble(pen, 61, 77, { fill: ['#6d3fa8', '#3a2168'], hue: 'gold', tail: 'left', tailY: 22 }),
  )
  book.draw('board/ui_voiceBoard1.png', 61, 45, pen =>
    drawBubble(pen, 61, 45, { fill: quiet, hue: 'jade', tail: 'left', tailY: 20 }),
  )
  book.draw('board/ui_voiceBoard2.png', 51, 45, pen =>
    drawBubble(pen, 51, 45, { fill: own, hue: 'gold', tail: 'right', tailY: 20 }),
  )
  book.draw('board/ui_peChatBoard.png', 81, 51, pen => drawOverheadBubble(pen, 81, 51))

  for (const [name, size, hue] of [
    ['cell/ui_cell1.png', 82, 'gold'],
    ['cell/ui_cell2.png', 86, 'gold'],
  ] as const) {
    book.draw(name, size, size, pen => drawCell(pen, size, hue))
  }
  book.draw('cell/ui_cell3.png', 118, 118, pen => drawRoundCell(pen, 118))
  book.draw('cell/ui_cell4.png', 90, 90, pen => drawRoundCell(pen, 90))
  book.draw('cell/ui_cell5.png', 92, 92, pen => drawRoundCell(pen, 92))
}

/** The background of an item: a shallow tray of dark lacquer. */
function drawCell(pen: Pen, size: number, hue: Hue) {
  const tray = roundRect(2, 2, size - 4, size - 4, 9)
  fillShape(
    pen,
    tray,
    radialGradient(pen, size * 0.42, size * 0.38, size * 0.75, ['#2c4f4c', '#162b2c', '#0a1517']),
  )
  withPen(pen, () => {
    pen.clip(tray)
    strokeShape(pen, roundRect(2, 0, size, size + 4, 9), withOpacity('#000000', 0.35), 12)
    strokeShape(pen, tray, withOpacity('#000000', 0.3), 6)
  })
  strokeShape(pen, tray, palette.inkDeep, 4.5)
  strokeShape(pen, tray, metalGradient(pen, size, size, hue), 2.2)
  paintCorners(pen, size, size, corner => {
    corner.fillStyle = palette.goldLight
    corner.beginPath()
    corner.moveTo(6, 6)
    corner.lineTo(15, 6)
    corner.lineTo(6, 15)
    corner.fill()
  })
}

function drawRoundCell(pen: Pen, size: number) {
  const c = size / 2
  const disc = new Path2D()
  disc.arc(c, c, c - 5, 0, Math.PI * 2)
  fillShape(pen, disc, radialGradient(pen, c * 0.85, c * 0.75, c, ['#2b5552', '#11292b', '#081214']))
  strokeShape(pen, disc, palette.inkDeep, 8)
  strokeShape(pen, disc, metalGradient(pen, size, size), 4.5)
  const inner = new Path2D()
  inner.arc(c, c, c - 10, 0, Math.PI * 2)
  strokeShape(pen, inner, withOpacity(palette.goldLight, 0.4), 1)
  for (let i = 0; i < 4; i++) {
    const angle = (Math.PI / 2) * i
    pen.fillStyle = palette.goldPale
    pen.beginPath()
    pen.arc(c + Math.cos(angle) * (c - 5), c + Math.sin(angle) * (c - 5), 2.6, 0, Math.PI * 2)
    pen.fill()
  }
}
