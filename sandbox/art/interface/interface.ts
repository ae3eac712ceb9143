import { packAtlas } from '../atlas'
import { head } from '../pictures/portraits'
import { drawBars } from './bars'
import { drawBoards } from './boards'
import { drawButtons } from './buttons'
import { FrameBook } from './FrameBook'
import { drawHeadUp } from './headUp'
import { drawIcons } from './icons'
import { drawFlags, drawGlows, drawNumbers, drawScenePieces, drawSkillNames } from './words'

/** The atlas that every panel takes its frames from. */
export function makeInterface() {
  const book = new FrameBook()
  drawBoards(book)
  drawBars(book)
  drawButtons(book)
  drawIcons(book, [head(1, 192), head(2, 192)])
  drawNumbers(book)
  drawSkillNames(book)
  drawFlags(book)
  drawGlows(book)
  drawScenePieces(book)
  drawHeadUp(book)
  return packAtlas('GameUI/luaGameUI0.png', book.pictures)
}
