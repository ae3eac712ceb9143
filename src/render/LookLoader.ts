import type { LoadPriority } from '../core/LoadPriority'
import type { LoadedFile } from '../core/ResourceManager'
import { facade } from '../core/roots'
import type { Anima } from '../data/AnimaTypeTable'
import { CommonStaticType } from '../data/CommonStaticType'
import type { LayerPaths } from './CharacterInfo'

/** The pictures that the layers of a figure need for an animation. */
export interface Look extends LayerPaths {
  anima: Anima
  /** The kind of figure, on which the names of the frames depend. */
  sourceType: number
  /** Whether an atlas could not be loaded. Its layers are left out. */
  hasMissingAtlas: boolean
}

/** Loads the atlases for the looks of a figure. A look stays until all atlases of the next one are loaded. */
export class LookLoader {
  /** Null until the first look is loaded. */
  current: Look | null = null
  private next: Look | null = null
  /** Paths of the atlases for `next` that are still loading. */
  private pendingAtlases = new Set<string>()

  /** `onChange` is called when a look has replaced the previous one. */
  constructor(
    private readonly loadPriority: LoadPriority,
    private readonly onChange: (look: Look, previous: Look | null) => void,
  ) {}

  load(look: Look) {
    const newAtlases = new Set<string>()
    for (const path of look.atlasPaths) {
      if (path && !this.current?.atlasPaths.includes(path)) newAtlases.add(path)
    }
    // Cancels the previous look first. Otherwise an atlas that both looks need would report only to the previous one.
    this.cancel()
    this.next = look
    this.pendingAtlases = newAtlases
    if (newAtlases.size === 0) this.finish(look)
    const onLoad = (file: LoadedFile) => this.atlasHandler(look, file)
    for (const path of newAtlases) {
      facade.resourceManager.loadPlist(
        path,
        onLoad,
        this,
        CommonStaticType.source_clearOneM,
        this.loadPriority,
      )
    }
  }

  dispose() {
    this.cancel()
    for (const path of this.current?.atlasPaths ?? []) this.releaseAtlas(path)
    this.current = null
  }

  private cancel() {
    for (const path of this.next?.atlasPaths ?? []) {
      if (!this.current?.atlasPaths.includes(path)) this.releaseAtlas(path)
    }
    this.next = null
  }

  private atlasHandler(look: Look, { path, isLoaded }: LoadedFile) {
    if (look !== this.next) return
    if (!isLoaded) removeLayersOf(look, path)
    this.pendingAtlases.delete(path)
    if (this.pendingAtlases.size === 0) this.finish(look)
  }

  private finish(look: Look) {
    const previous = this.current
    this.current = look
    this.next = null
    for (const path of previous?.atlasPaths ?? []) {
      if (!look.atlasPaths.includes(path)) this.releaseAtlas(path)
    }
    this.onChange(look, previous)
  }

  private releaseAtlas(path: string | null) {
    if (path) facade.resourceManager.removePlistQuote(path, this)
  }
}

/** Empties the layers whose atlas could not be loaded. The next animation tries to load it again. */
function removeLayersOf(look: Look, path: string) {
  look.hasMissingAtlas = true
  for (let i = 0; i < look.atlasPaths.length; i++) {
    if (look.atlasPaths[i] !== path) continue
    look.atlasPaths[i] = null
    look.picPaths[i] = null
  }
}
