import type { LoadPriority } from '../../core/LoadPriority'
import type { PictureHolder } from '../../core/ResourceManager'
import { facade } from '../../core/roots'

/** Loads picture files into the images of a panel, and releases all of them when the panel closes. */
export class PictureSet {
  private readonly paths = new Map<PictureHolder, string>()

  /**
   * Replaces the picture that the image showed before. The callback also runs if loading fails, but not if the image
   * already shows this file.
   */
  show(image: PictureHolder, path: string, callback?: () => unknown, priority?: LoadPriority) {
    if (this.paths.get(image) === path) return
    this.release(image)
    this.paths.set(image, path)
    facade.resourceManager.loadImageTo(image, path, callback, undefined, priority)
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
