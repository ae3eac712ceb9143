import { Path2D } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { drawSeal } from '../interface/words'
import { fillShape, strokeShape, withOpacity } from '../paint'
import { palette } from '../palette'
import { insetRect } from '../shapes'

/** The attributes that the weapon soul raises, in their order. */
const SOUL_GLYPHS = [
  ['broadsword', 'cinnabar'],
  ['checked-shield', 'azure'],
  ['hearts', 'jade'],
  ['spiky-explosion', 'gold'],
  ['stone-block', 'ash'],
  ['bullseye', 'parchment'],
  ['wingfoot', 'violet'],
] as const

export default (book: FrameBook) => {
  book.draw('bar/ui_choiceBar.png', 360, 40, pen => {
    fillShape(pen, insetRect(pen, 1, 8), withOpacity(palette.gold, 0.28))
    strokeShape(pen, insetRect(pen, 1, 8), palette.goldLight, 2)
  })
  book.draw('icon/ui_foldIcon.png', 26, 18, pen => {
    fillShape(pen, new Path2D('M2 3 H24 L13 16 Z'), palette.goldLight)
  })
  SOUL_GLYPHS.forEach(([glyph, hue], i) => {
    book.draw(`icon/ui_soulIcon${i + 1}.png`, 64, 64, pen => drawGlyph(pen, glyph, 54, { hue }))
  })
  drawSeal(book, 'flag/ui_notGetFlag.png', '未获得', 'cinnabar', 24)
  book.draw('btn/ui_renameBtn.png', 44, 44, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'quill-ink', 26)
  })
  book.draw('btn/ui_addFriendBtn.png', 52, 52, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'shaking-hands', 34)
  })
}
