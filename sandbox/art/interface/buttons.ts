import { Path2D } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  circle,
  fillShape,
  metalGradient,
  type Pen,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withPen,
} from '../paint'
import { type Hue, palette } from '../palette'
import type { FrameBook } from './FrameBook'
import { plus } from './shapes'

interface ButtonLook {
  face: readonly [string, string, string]
  hue: Hue
  shine: number
}

/** A button's face: a plate of stone in a metal frame. */
function drawButtonFace(
  pen: Pen,
  shape: Path2D,
  inside: Path2D,
  width: number,
  height: number,
  look: ButtonLook,
) {
  fillShape(
    pen,
    shape,
    verticalGradient(pen, 0, height, [
      [0, look.face[0]],
      [0.48, look.face[1]],
      [0.52, look.face[1]],
      [1, look.face[2]],
    ]),
  )
  withPen(pen, () => {
    pen.clip(shape)
    fillShape(
      pen,
      inside,
      verticalGradient(pen, 0, height * 0.42, withOpacities('#ffffff', look.shine, look.shine * 0.15)),
    )
  })
  strokeShape(pen, shape, palette.inkDeep, 5)
  strokeShape(pen, shape, metalGradient(pen, width, height, look.hue), 2.5)
}

/** A rectangle with a quarter circle cut out of each corner. */
function notchedRect(x: number, y: number, width: number, height: number, cut: number) {
  const [right, bottom] = [x + width, y + height]
  const path = new Path2D()
  path.moveTo(x + cut, y)
  path.lineTo(right - cut, y)
  path.arc(right, y, cut, Math.PI, Math.PI / 2, true)
  path.lineTo(right, bottom - cut)
  path.arc(right, bottom, cut, -Math.PI / 2, Math.PI, true)
  path.lineTo(x + cut, bottom)
  path.arc(x, bottom, cut, 0, -Math.PI / 2, true)
  path.lineTo(x, y + cut)
  path.arc(x, y, cut, Math.PI / 2, 0, true)
  path.closePath()
  return path
}

const buttonLooks: Record<string, ButtonLook> = {
  rest: { face: ['#2b4c4a', '#1c3635', '#112526'], hue: 'jade', shine: 0.12 },
  main: { face: ['#3da78b', '#1b6b5d', '#114a43'], hue: 'gold', shine: 0.28 },
  other: { face: ['#e0713f', '#b23d2a', '#72201a'], hue: 'gold', shine: 0.26 },
  off: { face: ['#6f7876', '#515a58', '#363e3d'], hue: 'ash', shine: 0.1 },
}

/** A tab that sticks out of a window's right side, like a bookmark. */
function drawSideTab(pen: Pen, width: number, height: number, look: ButtonLook) {
  const shape = new Path2D()
  shape.moveTo(-6, 3)
  shape.lineTo(width - 14, 3)
  shape.quadraticCurveTo(width - 3, 4, width - 3, 16)
  shape.lineTo(width - 3, height - 22)
  shape.quadraticCurveTo(width - 3, height - 12, width - 12, height - 10)
  shape.lineTo(-6, height - 3)
  shape.closePath()
  const inside = roundRect(-8, 7, width, height * 0.3, 8)
  drawButtonFace(pen, shape, inside, width, height, look)
}

function drawPageDot(pen: Pen, size: number, { isCurrent = false } = {}) {
  const c = size / 2
  fillShape(
    pen,
    circle(c, c, c - 4),
    isCurrent
      ? radialGradient(pen, c * 0.8, c * 0.7, c, [palette.goldPale, palette.gold, palette.goldDark])
      : radialGradient(pen, c * 0.8, c * 0.7, c, ['#2c4846', '#122324']),
  )
  strokeShape(pen, circle(c, c, c - 3), metalGradient(pen, size, size), 1.8)
}

function drawCheckBox(pen: Pen, size: number, { isTicked = false } = {}) {
  const box = roundRect(4, 4, size - 8, size - 8, 5)
  fillShape(pen, box, verticalGradient(pen, 4, size - 4, [palette.inkDeep, '#1b3836']))
  strokeShape(pen, box, metalGradient(pen, size, size), 2.2)
  if (!isTicked) return
  const tick = new Path2D()
  tick.moveTo(size * 0.25, size * 0.52)
  tick.lineTo(size * 0.44, size * 0.7)
  tick.lineTo(size * 0.79, size * 0.26)
  pen.lineCap = pen.lineJoin = 'round'
  for (const [color, width] of [
    [palette.inkDeep, 8],
    [palette.jadePale, 4.5],
  ] as const) {
    strokeShape(pen, tick, color, width)
  }
}

export function drawButtons(book: FrameBook) {
  const plates: readonly [string, keyof typeof buttonLooks][] = [
    ['btn/ui_btn1_1.png', 'rest'],
    ['btn/ui_btn1_2.png', 'main'],
    ['btn/ui_btn1_3.png', 'other'],
    ['btn/ui_btn1_4.png', 'off'],
  ]
  for (const [name, look] of plates) {
    book.draw(name, 41, 55, pen => {
      drawButtonFace(
        pen,
        notchedRect(3, 3, 35, 49, 6),
        roundRect(6, 5, 29, 20, 6),
        41,
        55,
        buttonLooks[look]!,
      )
    })
  }
  book.draw('btn/ui_btn2.png', 120, 55, pen => {
    drawButtonFace(
      pen,
      notchedRect(3, 3, 114, 49, 8),
      roundRect(8, 5, 104, 20, 8),
      120,
      55,
      buttonLooks.main!,
    )
  })

  // On the narrowest screens ten points of this frame are cut off, so the tab on it is narrower.
  book.draw('btn/ui_tabBtn1_1.png', 62, 116, pen => drawSideTab(pen, 54, 116, buttonLooks.rest!))
  book.draw('btn/ui_tabBtn1_2.png', 62, 116, pen => drawSideTab(pen, 54, 116, buttonLooks.main!))
  book.draw('btn/ui_tabBtn2_1.png', 62, 96, pen => drawSideTab(pen, 62, 96, buttonLooks.rest!))
  book.draw('btn/ui_tabBtn2_2.png', 62, 96, pen => drawSideTab(pen, 62, 96, buttonLooks.main!))

  book.draw('btn/ui_closeBtn2.png', 58, 58, pen => {
    fillShape(pen, circle(29, 29, 23), radialGradient(pen, 24, 20, 32, ['#f08a5e', '#b23d2a', '#5d1713']))
    strokeShape(pen, circle(29, 29, 24), palette.inkDeep, 7)
    strokeShape(pen, circle(29, 29, 24), metalGradient(pen, 58, 58), 3.5)
    for (const [color, width] of [
      [palette.cinnabarDark, 8.5],
      [palette.goldPale, 5],
    ] as const) {
      pen.strokeStyle = color
      pen.lineWidth = width
      pen.lineCap = 'round'
      pen.beginPath()
      pen.moveTo(21, 21)
      pen.lineTo(37, 37)
      pen.moveTo(37, 21)
      pen.lineTo(21, 37)
      pen.stroke()
    }
  })

  book.draw('btn/ui_checkBox1_1.png', 36, 36, pen => drawCheckBox(pen, 36))
  book.draw('btn/ui_checkBox1_2.png', 36, 36, pen => drawCheckBox(pen, 36, { isTicked: true }))
  // The dots that show which page is open.
  book.draw('btn/ui_checkBox2_1.png', 34, 34, pen => drawPageDot(pen, 34))
  book.draw('btn/ui_checkBox2_2.png', 34, 34, pen => drawPageDot(pen, 34, { isCurrent: true }))
  for (const [name, on] of [
    ['btn/ui_keyBtn_close.png', false],
    ['btn/ui_keyBtn_open.png', true],
  ] as const) {
    book.draw(name, 42, 42, pen => {
      fillShape(
        pen,
        circle(21, 21, 17),
        on
          ? radialGradient(pen, 17, 14, 24, [palette.jadePale, palette.jade, palette.jadeDark])
          : radialGradient(pen, 17, 14, 24, ['#d5dbd8', '#7d8683', '#3b4443']),
      )
      strokeShape(pen, circle(21, 21, 18), metalGradient(pen, 42, 42), 2.5)
    })
  }
  book.draw('btn/ui_addBtn.png', 36, 36, pen => {
    fillShape(
      pen,
      circle(18, 18, 14),
      radialGradient(pen, 15, 12, 20, [palette.jadeLight, palette.jade, palette.jadeDark]),
    )
    strokeShape(pen, circle(18, 18, 15), metalGradient(pen, 36, 36), 2.5)
    pen.strokeStyle = palette.goldPale
    pen.lineWidth = 4
    pen.lineCap = 'round'
    pen.stroke(plus(18, 7))
  })
  book.draw('btn/ui_diceBtn.png', 44, 44, pen => drawGlyph(pen, 'perspective-dice-five', 22, 22, 40))
  for (const [name, turn] of [
    ['btn/ui_leftBtn.png', 180],
    ['btn/ui_rightBtn.png', 0],
  ] as const) {
    book.draw(name, 48, 60, pen => drawGlyph(pen, 'plain-arrow', 24, 30, 42, { turn: turn - 90 }))
  }
}
