import { gameData } from '../../core/roots'
import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Petals that fall over the whole screen. */
export class ParticleFloower extends BatchParticleEffect {
  /** Of a hundred petals, 40 have the second picture, 48 the third and 12 the first. */
  protected override createEffect() {
    const { effectId, effectId2, effectId3 } = this.particleInfo
    if (Math.random() > 0.6) return this.makeParticle(effectId2)
    return this.makeParticle(Math.random() > 0.2 ? effectId3 : effectId)
  }

  /** Each petal of a wave starts in its own column. Some fade, turn or grow. */
  protected override setProps(particle: ParticleItemController) {
    const columnWidth = gameData.winWidth / this.particleInfo.createPerFrame
    const x = columnWidth * this.indexInWave - 50 + 100 * Math.random()
    particle.setValues({
      ...this.toNodeOffset(x, gameData.winHeight + 60 * Math.random()),
      speedX: 1 - 4 * Math.random(),
      speedY: -6 * Math.random(),
      alphaStep: -randomOrZero(3),
      rotationStep: randomOrZero(3),
      scaleStep: randomOrZero(0.004),
    })
  }
}

/** Returns 0 more often than not, and otherwise a random number below `max`. */
function randomOrZero(max: number) {
  return Math.random() < 0.4 ? max * Math.random() : 0
}
