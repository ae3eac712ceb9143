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
  /** The words on icons, by their frames. */
  iconNames: Readonly<Record<string, string>>
}

/**
 * The frames that every panel uses: those of the login in the first atlas, the others side by side in the rest, so that
 * none is large.
 */
export async function makeInterface(paths: readonly string[], login: readonly string[], shown: Shown) {
  const book = new FrameBook()
  drawBoards(book)
  drawBars(book)
  drawButtons(book)
  drawIcons(
    book,
    shown.heroes.map(outfit => head(outfit, 192)),
    shown.iconNames,
  )
  drawNumbers(book)
  drawSkillNames(book, shown.skills)
  drawFlags(book)
  drawGlows(book)
  drawScenePieces(book)
  drawHeadUp(book)
  const [first, rest] = book.part(login)
  const size = Math.ceil(rest.size / (paths.length - 1))
  const atlases = await Promise.all(
    paths.map((path, i) =>
      packAtlas(path, i === 0 ? first : new Map([...rest].slice((i - 1) * size, i * size))),
    ),
  )
  return new Map(atlases.flatMap(files => [...files]))
}
