import { facade, gameData } from '../core/roots'

/** One of the sprites that make a figure: the body, the weapon, the mount or the wings. */
export class FigureLayer {
  readonly sprite = facade.displayFactory.newQVSprite()
  private prefix = ''
  /** Full names by their suffix; none while the layer has no picture. */
  private names: Map<string, string> | null = null
  private suffix = ''

  /** The names of an action's frames begin alike. */
  startAction(prefix: string | null) {
    this.suffix = ''
    this.prefix = prefix ?? ''
    this.names = prefix === null ? null : findNames(prefix)
  }

  /** Gives back the name of a frame that is not there; the former one stays then. */
  setFrame(suffix: string) {
    if (!this.names || suffix === this.suffix) return null
    let name = this.names.get(suffix)
    if (!name) {
      name = this.prefix + suffix
      this.names.set(suffix, name)
    }
    const frame = facade.displayFactory.spriteFrameCache.get(name)
    if (!frame) return name
    this.suffix = suffix
    this.sprite.setSpriteFrame(frame)
    return null
  }
}

/** Shared by all figures, so that each name is put together once. */
function findNames(prefix: string) {
  const { frameNameCache } = gameData
  let names = frameNameCache.get(prefix)
  if (!names) {
    names = new Map()
    frameNameCache.set(prefix, names)
  }
  return names
}
