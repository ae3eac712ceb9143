import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { palette } from '../palette'
import { circle } from '../shapes'

/** The skills of a club in their order: attack, defence, critical strikes, toughness, hit and dodge. */
const SKILLS = [
  ['broadsword', 'cinnabar'],
  ['checked-shield', 'azure'],
  ['spiky-explosion', 'gold'],
  ['stone-block', 'ash'],
  ['bullseye', 'jade'],
  ['wingfoot', 'violet'],
] as const

const RING_SIZE = 92

export default (book: FrameBook) => {
  SKILLS.forEach(([glyph, hue], i) => {
    book.draw(`icon/ui_xinFaIcon${i + 1}.png`, 66, 66, pen => {
      drawMedal(pen, hue)
      drawGlyph(pen, glyph, 40)
    })
  })
  book.draw('icon/ui_xinFaRing.png', RING_SIZE, RING_SIZE, pen => {
    pen.strokeStyle = palette.goldLight
    pen.shadowColor = palette.goldLight
    pen.shadowBlur = 6
    pen.lineWidth = 4
    pen.stroke(circle(RING_SIZE / 2, RING_SIZE / 2, RING_SIZE / 2 - 8))
  })
}
