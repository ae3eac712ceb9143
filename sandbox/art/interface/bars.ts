import { fade, ramp, roundRect, trim, withPen } from '../paint'
import { type Hue, palette, tones } from '../palette'
import { board, veil } from './boards'
import type { FrameBook } from './FrameBook'

/** A liquid in a glass tube; plain along its length, since bars are stretched. */
function liquid(book: FrameBook, name: string, width: number, height: number, hue: Hue) {
  const [light, middle, dark] = tones[hue]
  book.draw(name, width, height, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 0, height, [
      [0, dark],
      [0.12, middle],
      [0.3, light],
      [0.42, middle],
      [0.85, dark],
      [1, middle],
    ])
    pen.fillRect(0, 0, width, height)
  })
}

/** The dark tube that a bar fills. */
function tube(book: FrameBook, name: string, width: number, height: number) {
  book.draw(name, width, height, pen => {
    const shape = roundRect(1.5, 1.5, width - 3, height - 3, height / 2 - 1.5)
    pen.fillStyle = ramp(pen, 0, 0, 0, height, ['#020607', '#0c1a1c', '#1a3333'])
    pen.fill(shape)
    pen.strokeStyle = palette.inkDeep
    pen.lineWidth = 3
    pen.stroke(shape)
    pen.strokeStyle = trim(pen, width, height)
    pen.lineWidth = 1.6
    pen.stroke(shape)
  })
}

export function drawBars(book: FrameBook) {
  // Separator lines of tips.
  book.draw('bar/ui_bar5.png', 420, 4, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 420, 0, [fade(palette.gold, 0), palette.goldLight, fade(palette.gold, 0)])
    pen.fillRect(0, 1, 420, 2)
  })
  liquid(book, 'bar/ui_bar8.png', 60, 12, 'cinnabar')
  liquid(book, 'bar/ui_bar20.png', 60, 12, 'parchment')
  liquid(book, 'bar/ui_expBar.png', 60, 8, 'jade')
  liquid(book, 'bar/ui_goldBar.png', 60, 14, 'gold')
  liquid(book, 'bar/ui_jadeBar.png', 60, 14, 'jade')
  tube(book, 'bar/ui_barBg.png', 81, 20)
  book.draw('bar/ui_expBarBg.png', 96, 9, pen => {
    pen.strokeStyle = fade(palette.gold, 0.55)
    pen.lineWidth = 1
    pen.strokeRect(0.5, 0.5, 95, 8)
  })

  // Rows of the dialogue list, and the light of the chosen one.
  book.draw('bar/ui_bar9.png', 340, 44, pen => veil(pen, 340, 44, { reach: 0.2, opacity: 0.7, gold: false }))
  book.draw('bar/ui_bar10.png', 340, 44, pen => {
    const light = (opacity: number) =>
      ramp(pen, 0, 0, 340, 0, [fade(palette.goldLight, opacity), fade(palette.goldLight, 0)])
    // It lies over the words.
    pen.fillStyle = light(0.12)
    pen.fillRect(0, 0, 340, 44)
    pen.fillStyle = light(1)
    for (const y of [1, 41]) pen.fillRect(0, y, 340, 2)
  })
  // Messages over the scene.
  book.draw('bar/ui_bar17.png', 137, 35, pen => veil(pen, 137, 35, { opacity: 0.95 }))
  book.draw('bar/ui_bar22.png', 317, 43, pen => veil(pen, 317, 43))
  book.draw('bar/ui_bar18.png', 92, 24, pen => {
    const shape = roundRect(1.5, 1.5, 89, 21, 10.5)
    pen.fillStyle = fade(palette.ink, 0.85)
    pen.fill(shape)
    pen.strokeStyle = fade(palette.gold, 0.75)
    pen.lineWidth = 1.2
    pen.stroke(shape)
  })
  // Its text stands a little to the right of the middle.
  book.draw('bar/ui_tabBtnBar.png', 94, 22, pen => {
    pen.translate(20, 0)
    pen.fillStyle = ramp(pen, 0, 0, 0, 22, ['#e2603c', '#a32c20', '#6a1a16'])
    pen.beginPath()
    pen.moveTo(1, 2)
    pen.lineTo(73, 2)
    pen.lineTo(65, 11)
    pen.lineTo(73, 20)
    pen.lineTo(1, 20)
    pen.closePath()
    pen.fill()
    pen.strokeStyle = palette.goldLight
    pen.lineWidth = 1.2
    pen.stroke()
  })

  // The story's letterbox, its name plate and the masks that uncover its text.
  book.draw('bar/ui_newlyBar1.png', 21, 87, pen => {
    pen.fillStyle = palette.ink
    pen.fillRect(0, 0, 21, 85)
    pen.fillStyle = palette.gold
    pen.fillRect(0, 84, 21, 2)
  })
  book.draw('bar/ui_newlyBar2.png', 61, 33, pen =>
    board(pen, 61, 33, { fill: '#5b1c17', edge: '#2c0a09', radius: 6, line: 2 }),
  )
  book.draw('bar/ui_newlyBar3.jpg', 41, 41, pen => {
    pen.fillStyle = palette.ink
    pen.fillRect(0, 0, 41, 41)
  })

  tube(book, 'bar/ui_readingBarBg.png', 190, 22)
  liquid(book, 'bar/ui_readingBar.png', 178, 12, 'gold')
  book.draw('bar/ui_sceneHpBg.png', 80, 9, pen => {
    withPen(pen, () => {
      pen.fillStyle = palette.inkDeep
      pen.fill(roundRect(0, 0, 80, 9, 3))
      pen.strokeStyle = fade(palette.gold, 0.7)
      pen.lineWidth = 1
      pen.stroke(roundRect(0.5, 0.5, 79, 8, 3))
    })
  })
  // The client stretches it to three and a half times its width.
  liquid(book, 'bar/ui_sceneHpBar.jpg', 17, 5, 'cinnabar')
}
