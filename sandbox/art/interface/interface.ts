import { packAtlas } from '../atlas'
import { drawGlyph } from '../glyphs'
import { picture } from '../paint'
import { drawBars } from './bars'
import { drawBoards } from './boards'
import { drawButtons } from './buttons'
import { FrameBook } from './FrameBook'
import { drawHeadUp } from './headUp'
import { drawIcons } from './icons'
import { drawFlags, drawGlows, drawNumbers, drawScenePieces } from './words'

/** The atlas that every panel takes its frames from. */
export function makeInterface() {
  const book = new FrameBook()
  const heads = ['visored-helm', 'wizard-face'].map(name =>
    picture(96, 96, pen => drawGlyph(pen, name, 48, 50, 66)),
  )
  drawBoards(book)
  drawBars(book)
  drawButtons(book)
  drawIcons(book, heads)
  drawNumbers(book)
  drawFlags(book)
  drawGlows(book)
  drawScenePieces(book)
  drawHeadUp(book)
  return packAtlas('GameUI/luaGameUI0.png', book.pictures)
}
