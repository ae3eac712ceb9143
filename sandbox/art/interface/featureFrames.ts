import { packAtlas } from '../atlas'
import { FrameBook } from './FrameBook'

/** The atlas of what the default function of a module draws into its book. */
export async function makeFeatureFrames(path: string, module: string) {
  const { default: draw } = (await import(`../${module}`)) as { default(book: FrameBook): void }
  const book = new FrameBook()
  draw(book)
  return packAtlas(path, book.pictures)
}
