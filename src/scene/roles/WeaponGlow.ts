import { facade, gameData } from '../../core/roots'
import { DirType } from '../../data/DirType'
import type { BatchEffect } from '../../render/BatchEffect'
import { addToMapLayer, MapEffectLayer } from '../mapEffects'

// Indices in `effects`
const SEEN_FROM_BEHIND = 0
const SEEN_FROM_FRONT = 1

/** The light trail of a player's weapon during an attack. */
export class WeaponGlow {
  /** One effect for players seen from behind, one for players seen from the front. Each is created when first needed. */
  private readonly effects: (BatchEffect | null)[] = [null, null]
  private playingEffect: BatchEffect | null = null
  private isShown = false
  private x = 0
  private y = 0

  start(dir: number) {
    this.play(this.getEffect(dir), dir, 0)
  }

  /** Restarts the light trail at this frame when the next attack begins. */
  restartAt(frame: number) {
    this.playingEffect?.play(frame)
  }

  /** The trail of a player who turns during an attack continues at its present frame. */
  setDirection(dir: number) {
    const { playingEffect } = this
    if (!playingEffect) return
    const effect = this.getEffect(dir)
    if (effect === playingEffect) {
      playingEffect.setScaleDir(getScaleX(dir))
      return
    }
    const frame = playingEffect.getCurrentFrame()
    this.stop()
    this.play(effect, dir, frame)
  }

  stop() {
    const { playingEffect } = this
    this.playingEffect = null
    playingEffect?.stop()
    playingEffect?.removeFromContainer()
  }

  move(x: number, y: number) {
    this.x = x
    this.y = y
    this.playingEffect?.move(x, y)
  }

  show() {
    this.isShown = true
    this.playingEffect?.addToContainer()
  }

  hide() {
    this.isShown = false
    this.playingEffect?.removeFromContainer()
  }

  dispose() {
    this.playingEffect = null
    for (const effect of this.effects) effect?.dispose()
    this.effects.fill(null)
  }

  private play(effect: BatchEffect | null, dir: number, frame: number) {
    if (!effect) return
    this.playingEffect = effect
    effect.move(this.x, this.y)
    effect.setScaleDir(getScaleX(dir))
    if (this.isShown) effect.addToContainer()
    else effect.removeFromContainer()
    // Stops the effect at its end. Otherwise the last frame would stay visible.
    effect.setCallback(this.stop, this)
    effect.play(frame)
  }

  private getEffect(dir: number) {
    const index = DirType.isTop(dir) ? SEEN_FROM_BEHIND : SEEN_FROM_FRONT
    this.effects[index] ??= makeEffect(dir)
    return this.effects[index]
  }
}

function makeEffect(dir: number) {
  const id = gameData.allTemplates.effectTemplateList.getWeaponEffectId(dir)
  const effect = facade.effectManager.make(id, { isOnMap: true, autoDispose: false, keepAtlas: true })
  return effect && addToMapLayer(effect, MapEffectLayer.weaponTrails)
}

function getScaleX(dir: number) {
  return DirType.isLeft(dir) ? -1 : 1
}
