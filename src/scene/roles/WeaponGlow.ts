import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { BatchEffect } from '../../render/BatchEffect'

/** As `LayerManager.getBatchNodeByType` counts. */
const WEAPONS = 4

/** The light that a player's weapon leaves in the air during a blow. */
export class WeaponGlow {
  /** For who looks away from us, and for who looks at us. Each is made for the first blow that needs it. */
  private readonly effects: (BatchEffect | null)[] = [null, null]
  private playing: BatchEffect | null = null
  private isShown = false
  private x = 0
  private y = 0

  start(dir: number) {
    this.play(this.getEffect(dir), dir, 0)
  }

  /** The next stroke of who strikes on. */
  goOn(frame: number) {
    this.playing?.play(frame)
  }

  /** Who turns during a blow goes on with it. */
  turn(dir: number) {
    const { playing } = this
    if (!playing) return
    const effect = this.getEffect(dir)
    if (effect === playing) {
      playing.setScaleDir(getMirror(dir))
      return
    }
    const frame = playing.getCurrentFrame()
    this.stop()
    this.play(effect, dir, frame)
  }

  stop() {
    const { playing } = this
    this.playing = null
    playing?.stop()
    playing?.removeFromContainer()
  }

  move(x: number, y: number) {
    this.x = x
    this.y = y
    this.playing?.move(x, y)
  }

  show() {
    this.isShown = true
    this.playing?.addToContainer()
  }

  hide() {
    this.isShown = false
    this.playing?.removeFromContainer()
  }

  dispose() {
    this.playing = null
    for (const effect of this.effects) effect?.dispose()
    this.effects.fill(null)
  }

  private play(effect: BatchEffect | null, dir: number, frame: number) {
    if (!effect) return
    this.playing = effect
    effect.move(this.x, this.y)
    effect.setScaleDir(getMirror(dir))
    if (this.isShown) effect.addToContainer()
    else effect.removeFromContainer()
    // Its last picture does not stay in the air.
    effect.setCallback(this.stop, this)
    effect.play(frame)
  }

  private getEffect(dir: number) {
    const slot = DirType.isTop(dir) ? 0 : 1
    this.effects[slot] ??= makeEffect(dir)
    return this.effects[slot]
  }
}

function makeEffect(dir: number) {
  const id = gameData.allTemplates.effectTemplateList.getWeaponEffectId(dir)
  const { source_neverClear } = CommonStaticType
  const effect = facade.effectManager.create(id, true, null, false, null, false, source_neverClear)
  effect?.setContainer(facade.layerManager.getBatchNodeByType(effect.getPath(), WEAPONS))
  return effect
}

function getMirror(dir: number) {
  return DirType.isLeft(dir) ? -1 : 1
}
