import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { setShadow, strokeShape } from '../paint'
import { palette } from '../palette'
import { insetCircle } from '../shapes'

/** The skills of a club in their order: attack, defence, critical strikes, toughness, hit and dodge. */
const SKILL_GLYPHS = [
  ['broadsword', 'cinnabar'],
  ['checked-shield', 'azure'],
  ['spiky-explosion', 'gold'],
  ['stone-block', 'ash'],
  ['bullseye', 'jade'],
  ['wingfoot', 'violet'],
] as const

export default (book: FrameBook) => {
  SKILL_GLYPHS.forEach(([glyph, hue], i) => {
    book.draw(`icon/ui_xinFaIcon${i + 1}.png`, 66, 66, pen => {
      drawMedal(pen, hue)
      drawGlyph(pen, glyph, 40)
    })
  })
  // The glowing ring around the selected skill.
  book.draw('icon/ui_xinFaRing.png', 92, 92, pen => {
    setShadow(pen, palette.goldLight, 6)
    strokeShape(pen, insetCircle(pen, 8), palette.goldLight, 4)
  })
}
