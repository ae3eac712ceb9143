import type { skills } from '../../content/ids'
import { packAtlas } from '../atlas'
import type { Outfit } from '../figures/human'
import { head } from '../pictures/portraits'
import { drawBars } from './bars'
import { drawBoards } from './boards'
import { drawButtons } from './buttons'
import { FrameBook } from './FrameBook'
import { drawHud } from './hud'
import { drawIcons } from './icons'
import { drawFlags, drawGlows, drawNumbers, drawScenePieces, drawSkillNames } from './words'

/** The rows of the content's tables that the interface shows. */
export interface InterfaceContent {
  /** The careers' heroes, for the players' portraits. */
  heroes: readonly Outfit[]
  skills: readonly (typeof skills)[keyof typeof skills][]
  /** The words on icons, by frame. */
  iconNames: Readonly<Record<string, string>>
}

/**
 * Draws the frames that every panel can use. Those of the login are in the first atlas. The others are spread evenly
 * over the rest, so that no atlas is large.
 */
export async function makeInterface(
  paths: readonly string[],
  login: readonly string[],
  shown: InterfaceContent,
) {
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
  drawHud(book, shown.iconNames)
  const [first, rest] = book.split(login)
  const size = Math.ceil(rest.size / (paths.length - 1))
  const atlases = await Promise.all(
    paths.map((path, i) =>
      packAtlas(path, i === 0 ? first : new Map([...rest].slice((i - 1) * size, i * size))),
    ),
  )
  return new Map(atlases.flatMap(files => [...files]))
}
