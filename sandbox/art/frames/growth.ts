import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { fillShape, strokeShape, withOpacity } from '../paint'
import { type Hue, palette } from '../palette'
import { insetCircle, insetRect, roundRect } from '../shapes'

/** The companions by their type, each with the icon on its pills. */
const COMPANION_GLYPHS = [
  [3, 'horse-head'],
  [4, 'feathered-wing'],
  [5, 'magic-lamp'],
  [6, 'yin-yang'],
  [7, 'broadsword'],
  [8, 'footprint'],
  [9, 'panda'],
] as const

export default (book: FrameBook) => {
  // Backgrounds for the number of a companion's stage: for one digit, and for two
  book.draw('flag/ui_stageBg1.png', 52, 52, pen => drawMedal(pen, 'jade'))
  book.draw('flag/ui_stageBg2.png', 76, 44, pen => {
    fillShape(pen, insetRect(pen, 1, 21), palette.inkDeep)
    strokeShape(pen, insetRect(pen, 2.5, 19), palette.gold, 2.5)
  })
  book.draw('flag/ui_metFlag.png', 32, 32, pen => drawGlyph(pen, 'check-mark', 30, { hue: 'jade' }))
  // Around the selected fairy
  book.draw('cell/ui_fairyFrame.png', 174, 244, pen => {
    strokeShape(pen, insetRect(pen, 4, 12), withOpacity(palette.gold, 0.4), 7)
    strokeShape(pen, insetRect(pen, 4, 12), palette.gold, 3)
  })
  // Around the next point of a constellation
  book.draw('icon/ui_soulRing.png', 72, 72, pen => {
    strokeShape(pen, insetCircle(pen, 9), palette.gold, 4)
    strokeShape(pen, insetCircle(pen, 9), withOpacity(palette.gold, 0.35), 9)
  })
  // Behind the number of pills, and other small numbers
  book.draw('icon/ui_danCount.png', 56, 26, pen => {
    fillShape(pen, roundRect(0, 0, 56, 26, 13), palette.inkDeep)
  })
  book.draw('icon/ui_godIronIcon.png', 30, 30, pen => drawGlyph(pen, 'metal-bar', 28))
  const drawPillIcon = (name: string, glyph: string, background: Hue) =>
    book.draw(`icon/ui_danIcon${name}.png`, 66, 66, pen => {
      drawMedal(pen, background)
      drawGlyph(pen, glyph, 40)
    })
  for (const [type, glyph] of COMPANION_GLYPHS) {
    drawPillIcon(`${type}1`, glyph, 'violet')
    drawPillIcon(`${type}2`, glyph, 'azure')
  }
}
