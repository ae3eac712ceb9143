import { Path2D } from '@napi-rs/canvas'
import {
  fillPicture,
  fillShape,
  horizontalGradient,
  metalGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { insetRect, roundRect } from '../shapes'
import { drawBoard, drawFadingStrip } from './boards'
import type { FrameBook } from './FrameBook'

/**
 * The filling of a bar, like a liquid in a glass tube. It looks the same along its length, since bars are stretched.
 */
function drawBarFilling(book: FrameBook, name: string, width: number, height: number, hue: Hue) {
  const [light, middle, dark] = tones[hue]
  book.draw(name, width, height, pen => {
    const liquid = verticalGradient(pen, 0, height, [
      [0, dark],
      [0.12, middle],
      [0.3, light],
      [0.42, middle],
      [0.85, dark],
      [1, middle],
    ])
    fillPicture(pen, liquid)
  })
}

/** The dark tube behind the filling of a bar. */
function drawBarTube(book: FrameBook, name: string, width: number, height: number) {
  book.draw(name, width, height, pen => {
    const tube = insetRect(pen, 1.5, height / 2 - 1.5)
    fillShape(pen, tube, verticalGradient(pen, 0, height, ['#020607', '#0c1a1c', '#1a3333']))
    strokeShape(pen, tube, palette.inkDeep, 3)
    strokeShape(pen, tube, metalGradient(pen), 1.6)
  })
}

/** The bars, strips and lines of panels and of the scene. */
export function drawBars(book: FrameBook) {
  drawPanelBars(book)
  drawStrips(book)
  drawStoryBars(book)
  drawSceneBars(book)
}

function drawPanelBars(book: FrameBook) {
  // Separator lines in tips.
  book.draw('bar/ui_bar5.png', 420, 4, pen => {
    pen.fillStyle = horizontalGradient(pen, 0, 420, [
      withOpacity(palette.gold, 0),
      palette.goldLight,
      withOpacity(palette.gold, 0),
    ])
    pen.fillRect(0, 1, 420, 2)
  })
  drawBarFilling(book, 'bar/ui_bar8.png', 60, 12, 'cinnabar')
  drawBarFilling(book, 'bar/ui_bar20.png', 60, 12, 'parchment')
  drawBarFilling(book, 'bar/ui_expBar.png', 60, 8, 'jade')
  drawBarFilling(book, 'bar/ui_goldBar.png', 60, 14, 'gold')
  drawBarFilling(book, 'bar/ui_jadeBar.png', 60, 14, 'jade')
  drawBarTube(book, 'bar/ui_barBg.png', 81, 20)
  book.draw('bar/ui_expBarBg.png', 96, 9, pen => {
    pen.strokeStyle = withOpacity(palette.gold, 0.55)
    pen.lineWidth = 1
    pen.strokeRect(0.5, 0.5, 95, 8)
  })
}

/** The strips behind texts. */
function drawStrips(book: FrameBook) {
  // Rows of the dialogue list, and the light over the selected row.
  book.draw('bar/ui_bar9.png', 340, 44, pen =>
    drawFadingStrip(pen, { reach: 0.2, opacity: 0.7, hasGoldLines: false }),
  )
  book.draw('bar/ui_bar10.png', 340, 44, pen => {
    const light = (opacity: number) =>
      horizontalGradient(pen, 0, 340, withOpacities(palette.goldLight, opacity, 0))
    // The light lies above the text, so it is faint.
    fillPicture(pen, light(0.12))
    pen.fillStyle = light(1)
    for (const lineY of [1, 41]) pen.fillRect(0, lineY, 340, 2)
  })
  // Behind messages over the scene.
  book.draw('bar/ui_bar17.png', 137, 35, pen => drawFadingStrip(pen, { opacity: 0.95 }))
  book.draw('bar/ui_bar22.png', 317, 43, pen => drawFadingStrip(pen))
  book.draw('bar/ui_bar18.png', 92, 24, pen => {
    const strip = insetRect(pen, 1.5, 10.5)
    fillShape(pen, strip, withOpacity(palette.ink, 0.85))
    strokeShape(pen, strip, withOpacity(palette.gold, 0.75), 1.2)
  })
  // A red ribbon. The client writes its text a little to the right of the middle.
  book.draw('bar/ui_tabBtnBar.png', 94, 22, pen => {
    pen.translate(20, 0)
    const ribbon = new Path2D('M1 2 L73 2 L65 11 L73 20 L1 20 Z')
    fillShape(pen, ribbon, verticalGradient(pen, 0, 22, ['#e2603c', '#a32c20', '#6a1a16']))
    strokeShape(pen, ribbon, palette.goldLight, 1.2)
  })
}

function drawStoryBars(book: FrameBook) {
  // The black bars above and below a story scene, with a golden line towards the scene.
  book.draw('bar/ui_newlyBar1.png', 21, 87, pen => {
    pen.fillStyle = palette.ink
    pen.fillRect(0, 0, 21, 85)
    pen.fillStyle = palette.gold
    pen.fillRect(0, 84, 21, 2)
  })
  // The plate for the speaker's name.
  book.draw('bar/ui_newlyBar2.png', 61, 33, pen =>
    drawBoard(pen, { fill: '#5b1c17', edge: '#2c0a09', radius: 6 }),
  )
  // Hides a line of the story's text until the client moves this bar away.
  book.draw('bar/ui_newlyBar3.jpg', 41, 41, pen => fillPicture(pen, palette.ink))
}

function drawSceneBars(book: FrameBook) {
  drawBarTube(book, 'bar/ui_readingBarBg.png', 190, 22)
  drawBarFilling(book, 'bar/ui_readingBar.png', 178, 12, 'gold')
  // The hit points over a character's head.
  book.draw('bar/ui_sceneHpBg.png', 80, 9, pen => {
    fillShape(pen, roundRect(0, 0, 80, 9, 3), palette.inkDeep)
    strokeShape(pen, insetRect(pen, 0.5, 3), withOpacity(palette.gold, 0.7), 1)
  })
  // The client stretches the filling to three and a half times its width.
  drawBarFilling(book, 'bar/ui_sceneHpBar.jpg', 17, 5, 'cinnabar')
}
