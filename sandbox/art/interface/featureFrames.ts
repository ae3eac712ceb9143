import { packAtlas } from '../atlas'
import { FrameBook } from './FrameBook'

/** Draws the atlas of a feature. The default export of the module draws its frames. */
export async function makeFeatureFrames(path: string, module: string) {
  const { default: draw } = (await import(`../${module}`)) as { default(book: FrameBook): void }
  const book = new FrameBook()
  draw(book)
  return packAtlas(path, book.pictures)
}
