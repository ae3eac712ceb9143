import { facade, gameData } from '../core/roots'

/** One of the sprites that a figure consists of, for example the body, the weapon, the mount or the wings. */
export class FigureLayer {
  readonly sprite = facade.displayFactory.newQVSprite()
  private framePrefix = ''
  /** Frame names by their suffix. Null while the layer is empty. */
  private names: Map<string, string> | null = null
  private shownFrameSuffix = ''

  /** Sets the start of the frame names, which all frames of an animation share. Null empties the layer. */
  setFramePrefix(prefix: string | null) {
    this.shownFrameSuffix = ''
    this.framePrefix = prefix ?? ''
    this.names = prefix === null ? null : getSharedNames(prefix)
  }

  /** Shows the frame with this suffix. If it is missing, the old one stays and the missing name is returned. */
  setFrame(suffix: string) {
    if (!this.names || suffix === this.shownFrameSuffix) return null
    const name = this.names.get(suffix) ?? this.addFrameName(this.names, suffix)
    const frame = facade.displayFactory.spriteFrameCache.get(name)
    if (!frame) return name
    this.shownFrameSuffix = suffix
    this.sprite.setSpriteFrame(frame)
    return null
  }

  private addFrameName(names: Map<string, string>, suffix: string) {
    const name = this.framePrefix + suffix
    names.set(suffix, name)
    return name
  }
}

/** The frame names with this prefix. All figures share them, so that each name is put together only once. */
function getSharedNames(prefix: string) {
  const { frameNameCache } = gameData
  let names = frameNameCache.get(prefix)
  if (!names) {
    names = new Map()
    frameNameCache.set(prefix, names)
  }
  return names
}
