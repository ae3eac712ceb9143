import type { skills } from '../../content/ids'
import { packAtlas } from '../atlas'
import type { Outfit } from '../figures/human'
import { head } from '../pictures/portraits'
import { drawBars } from './bars'
import { drawBoards } from './boards'
import { drawButtons } from './buttons'
import { FrameBook } from './FrameBook'
import { drawHeadUp } from './headUp'
import { drawIcons } from './icons'
import { drawFlags, drawGlows, drawNumbers, drawScenePieces, drawSkillNames } from './words'

/** What the interface shows of the tables. */
export interface Shown {
  /** What the heads of the careers belong to. */
  heroes: readonly Outfit[]
  skills: readonly (typeof skills)[keyof typeof skills][]
  activities: readonly string[]
}

/** The frames that every panel uses, in two atlases: those of the login lie in the first. */
export async function makeInterface(
  paths: readonly [string, string],
  login: readonly string[],
  shown: Shown,
) {
  const book = new FrameBook()
  drawBoards(book)
  drawBars(book)
  drawButtons(book)
  drawIcons(
    book,
    shown.heroes.map(outfit => head(outfit, 192)),
    shown.activities,
  )
  drawNumbers(book)
  drawSkillNames(book, shown.skills)
  drawFlags(book)
  drawGlows(book)
  drawScenePieces(book)
  drawHeadUp(book)
  const [first, rest] = book.part(login)
  return new Map([...(await packAtlas(paths[0], first)), ...(await packAtlas(paths[1], rest))])
}
