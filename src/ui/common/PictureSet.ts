import type { LoadOrder } from '../../core/LoadOrder'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'

/** The picture files that a panel shows. It gives them back together when it closes. */
export class PictureSet {
  private readonly paths = new Map<PictureHolder, string>()

  /** In place of what the widget showed before. The callback comes after a failure too, but not when shown already. */
  show(image: PictureHolder, path: string, callback?: () => unknown, order?: LoadOrder) {
    if (this.paths.get(image) === path) return
    this.release(image)
    this.paths.set(image, path)
    facade.resourceManager.loadImageTo(image, path, callback, undefined, order)
  }

  release(image: PictureHolder) {
    const path = this.paths.get(image)
    if (path) facade.resourceManager.removeImageQuote(path, image)
    this.paths.delete(image)
  }

  dispose() {
    for (const image of [...this.paths.keys()]) this.release(image)
  }
}
