import { Path2D } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  drawMetalEdge,
  fillShape,
  metalGradient,
  type Pen,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withSavedState,
} from '../paint'
import { type Hue, palette } from '../palette'
import { insetCircle, insetRect, plus, roundRect } from '../shapes'
import type { FrameBook } from './FrameBook'

interface ButtonLook {
  /** The colours of the plate, from top to bottom. */
  face: readonly [string, string, string]
  /** The colour of the metal edge. */
  hue: Hue
  /** How strongly the upper part reflects the light, from 0 to 1. */
  shine: number
}

const buttonLooks = {
  normal: { face: ['#2b4c4a', '#1c3635', '#112526'], hue: 'jade', shine: 0.12 },
  main: { face: ['#3da78b', '#1b6b5d', '#114a43'], hue: 'gold', shine: 0.28 },
  other: { face: ['#e0713f', '#b23d2a', '#72201a'], hue: 'gold', shine: 0.26 },
  disabled: { face: ['#6f7876', '#515a58', '#363e3d'], hue: 'ash', shine: 0.1 },
} satisfies Record<string, ButtonLook>

/** The outline of a button, and the part of it that reflects the light. */
interface ButtonShape {
  plate: Path2D
  reflection: Path2D
  width: number
  height: number
}

/** A button's face: a plate of stone in a metal frame. */
function drawButtonFace(pen: Pen, shape: ButtonShape, { face, hue, shine }: ButtonLook) {
  const { plate, reflection, height } = shape
  const stone = verticalGradient(pen, 0, height, [
    [0, face[0]],
    [0.48, face[1]],
    [0.52, face[1]],
    [1, face[2]],
  ])
  fillShape(pen, plate, stone)
  withSavedState(pen, () => {
    pen.clip(plate)
    const light = withOpacities('#ffffff', shine, shine * 0.15)
    fillShape(pen, reflection, verticalGradient(pen, 0, height * 0.42, light))
  })
  strokeShape(pen, plate, palette.inkDeep, 5)
  strokeShape(pen, plate, metalGradient(pen, hue, shape), 2.5)
}

/** A rectangle that fills the picture except for a margin, with a quarter circle cut out of each corner. */
function notchedRect({ canvas }: Pen, margin: number, notch: number) {
  const left = margin
  const top = margin
  const right = canvas.width - margin
  const bottom = canvas.height - margin
  const path = new Path2D()
  path.moveTo(left + notch, top)
  path.lineTo(right - notch, top)
  path.arc(right, top, notch, Math.PI, Math.PI / 2, true)
  path.lineTo(right, bottom - notch)
  path.arc(right, bottom, notch, -Math.PI / 2, Math.PI, true)
  path.lineTo(left + notch, bottom)
  path.arc(left, bottom, notch, 0, -Math.PI / 2, true)
  path.lineTo(left, top + notch)
  path.arc(left, top, notch, Math.PI / 2, 0, true)
  path.closePath()
  return path
}

/** A tab that sticks out of a window's right side, like a bookmark. */
function drawSideTab(pen: Pen, look: ButtonLook, width = pen.canvas.width) {
  const { height } = pen.canvas
  const right = width - 3
  const plate = new Path2D()
  plate.moveTo(-6, 3)
  plate.lineTo(right - 11, 3)
  plate.quadraticCurveTo(right, 4, right, 16)
  plate.lineTo(right, height - 22)
  plate.quadraticCurveTo(right, height - 12, right - 9, height - 10)
  plate.lineTo(-6, height - 3)
  plate.closePath()
  const reflection = roundRect(-8, 7, width, height * 0.3, 8)
  drawButtonFace(pen, { plate, reflection, width, height }, look)
}

/** A round button in a thin metal ring. The colours run from its lit spot at the upper left to its edge. */
function drawRoundButton(pen: Pen, colors: readonly string[], ringWidth: number) {
  const middle = pen.canvas.width / 2
  fillShape(pen, insetCircle(pen, 4), radialGradient(pen, middle * 0.8, middle * 0.7, middle, colors))
  strokeShape(pen, insetCircle(pen, 3), metalGradient(pen), ringWidth)
}

function drawCheckBox(pen: Pen, { isTicked }: { isTicked: boolean }) {
  const size = pen.canvas.width
  const box = insetRect(pen, 4, 5)
  fillShape(pen, box, verticalGradient(pen, 4, size - 4, [palette.inkDeep, '#1b3836']))
  strokeShape(pen, box, metalGradient(pen), 2.2)
  if (!isTicked) return
  const tick = new Path2D()
  tick.moveTo(size * 0.25, size * 0.52)
  tick.lineTo(size * 0.44, size * 0.7)
  tick.lineTo(size * 0.79, size * 0.26)
  pen.lineCap = pen.lineJoin = 'round'
  strokeShape(pen, tick, palette.inkDeep, 8)
  strokeShape(pen, tick, palette.jadePale, 4.5)
}

function drawCloseButton(pen: Pen) {
  fillShape(pen, insetCircle(pen, 6), radialGradient(pen, 24, 20, 32, ['#f08a5e', '#b23d2a', '#5d1713']))
  drawMetalEdge(pen, insetCircle(pen, 5), { rimWidth: 7, metalWidth: 3.5 })
  const cross = new Path2D('M21 21 L37 37 M37 21 L21 37')
  pen.lineCap = 'round'
  strokeShape(pen, cross, palette.cinnabarDark, 8.5)
  strokeShape(pen, cross, palette.goldPale, 5)
}

export function drawButtons(book: FrameBook) {
  drawButtonPlates(book)
  drawSideTabs(book)
  book.draw('btn/ui_closeBtn2.png', 58, 58, drawCloseButton)
  drawSwitches(book)
  book.draw('btn/ui_addBtn.png', 36, 36, pen => {
    fillShape(
      pen,
      insetCircle(pen, 4),
      radialGradient(pen, 15, 12, 20, [palette.jadeLight, palette.jade, palette.jadeDark]),
    )
    strokeShape(pen, insetCircle(pen, 3), metalGradient(pen), 2.5)
    pen.lineCap = 'round'
    strokeShape(pen, plus(pen, 7), palette.goldPale, 4)
  })
  book.draw('btn/ui_diceBtn.png', 44, 44, pen => drawGlyph(pen, 'perspective-dice-five', 40))
  book.draw('btn/ui_leftBtn.png', 48, 60, pen => drawGlyph(pen, 'plain-arrow', 42, { turn: 90 }))
  book.draw('btn/ui_rightBtn.png', 48, 60, pen => drawGlyph(pen, 'plain-arrow', 42, { turn: -90 }))
}

function drawButtonPlates(book: FrameBook) {
  const drawPlate = (name: string, width: number, cornerSize: number, look: ButtonLook) => {
    const height = 55
    book.draw(`btn/${name}.png`, width, height, pen => {
      const plate = notchedRect(pen, 3, cornerSize)
      const reflection = roundRect(cornerSize, 5, width - cornerSize * 2, 20, cornerSize)
      drawButtonFace(pen, { plate, reflection, width, height }, look)
    })
  }
  drawPlate('ui_btn1_1', 41, 6, buttonLooks.normal)
  drawPlate('ui_btn1_2', 41, 6, buttonLooks.main)
  drawPlate('ui_btn1_3', 41, 6, buttonLooks.other)
  drawPlate('ui_btn1_4', 41, 6, buttonLooks.disabled)
  drawPlate('ui_btn2', 120, 8, buttonLooks.main)
}

function drawSideTabs(book: FrameBook) {
  // On the narrowest screens ten points of this frame are cut off, so the tab on it is narrower.
  const narrowWidth = 54
  book.draw('btn/ui_tabBtn1_1.png', 62, 116, pen => drawSideTab(pen, buttonLooks.normal, narrowWidth))
  book.draw('btn/ui_tabBtn1_2.png', 62, 116, pen => drawSideTab(pen, buttonLooks.main, narrowWidth))
  book.draw('btn/ui_tabBtn2_1.png', 62, 96, pen => drawSideTab(pen, buttonLooks.normal))
  book.draw('btn/ui_tabBtn2_2.png', 62, 96, pen => drawSideTab(pen, buttonLooks.main))
}

/** Buttons with two states, each of which has a frame. */
function drawSwitches(book: FrameBook) {
  book.draw('btn/ui_checkBox1_1.png', 36, 36, pen => drawCheckBox(pen, { isTicked: false }))
  book.draw('btn/ui_checkBox1_2.png', 36, 36, pen => drawCheckBox(pen, { isTicked: true }))
  // The dots that show which page is open.
  const openPage = [palette.goldPale, palette.gold, palette.goldDark]
  book.draw('btn/ui_checkBox2_1.png', 34, 34, pen => drawRoundButton(pen, ['#2c4846', '#122324'], 1.8))
  book.draw('btn/ui_checkBox2_2.png', 34, 34, pen => drawRoundButton(pen, openPage, 1.8))
  const keyStates = {
    ui_keyBtn_close: ['#d5dbd8', '#7d8683', '#3b4443'],
    ui_keyBtn_open: [palette.jadePale, palette.jade, palette.jadeDark],
  }
  for (const [name, colors] of Object.entries(keyStates)) {
    book.draw(`btn/${name}.png`, 42, 42, pen => {
      fillShape(pen, insetCircle(pen, 4), radialGradient(pen, 17, 14, 24, colors))
      strokeShape(pen, insetCircle(pen, 3), metalGradient(pen), 2.5)
    })
  }
}
