import type { skills } from '../../content/ids'
import { packAtlas } from '../atlas'
import type { Outfit } from '../figures/human'
import { heroFace } from '../pictures/portraits'
import { drawBars } from './bars'
import { drawBoards } from './boards'
import { drawButtons } from './buttons'
import { FrameBook } from './FrameBook'
import { drawHud } from './hud'
import { drawIcons } from './icons'
import { drawGlows, drawScenePieces } from './scene'
import { drawFlags, drawNumbers, drawSkillNames } from './words'

/** The rows of the content's tables that the interface shows. */
export interface InterfaceContent {
  /** The careers' heroes, for the players' portraits. */
  heroes: readonly Outfit[]
  skills: readonly (typeof skills)[keyof typeof skills][]
  /** The words on icons, by frame. */
  iconCaptions: Readonly<Record<string, string>>
}

/**
 * Draws the frames that every panel can use. Those of the login are in the first atlas. The others are spread evenly
 * over the rest, so that no atlas is large.
 */
export async function makeInterface(
  paths: readonly string[],
  loginFrames: readonly string[],
  content: InterfaceContent,
) {
  const { named, others } = drawAtlasFrames(content).split(loginFrames)
  const atlasSize = Math.ceil(others.size / (paths.length - 1))
  const atlases = await Promise.all(
    paths.map((path, index) => {
      if (index === 0) return packAtlas(path, named)
      const first = (index - 1) * atlasSize
      return packAtlas(path, new Map([...others].slice(first, first + atlasSize)))
    }),
  )
  return new Map(atlases.flatMap(files => [...files]))
}

function drawAtlasFrames({ heroes, skills, iconCaptions }: InterfaceContent) {
  const book = new FrameBook()
  drawBoards(book)
  drawBars(book)
  drawButtons(book)
  const heads = heroes.map(outfit => heroFace(outfit, 192))
  drawIcons(book, heads, iconCaptions)
  drawNumbers(book)
  drawSkillNames(book, skills)
  drawFlags(book)
  drawGlows(book)
  drawScenePieces(book)
  drawHud(book, iconCaptions)
  return book
}
