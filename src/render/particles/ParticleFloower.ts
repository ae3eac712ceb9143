import { gameData } from '../../core/roots'
import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Petals that rain over the whole screen. */
export class ParticleFloower extends BatchParticleEffect {
  protected override createEffect() {
    const { effectId, effectId2, effectId3 } = this.particleInfo
    if (Math.random() > 0.6) return this.makeParticle(effectId2)
    return this.makeParticle(Math.random() > 0.2 ? effectId3 : effectId)
  }

  /** Each has a column of its own; some fade, turn or grow. */
  protected override setProps(particle: ParticleItemController) {
    const columnWidth = gameData.winWidth / this.particleInfo.createPerFrame
    const x = columnWidth * this.placeInWave - 50 + 100 * Math.random()
    particle.setValues({
      ...this.offset(x, gameData.winHeight + 60 * Math.random()),
      speedX: 1 - 4 * Math.random(),
      speedY: -6 * Math.random(),
      alphaStep: -sometimes(3),
      rotationStep: sometimes(3),
      scaleStep: sometimes(0.004),
    })
  }
}

function sometimes(most: number) {
  return Math.random() < 0.4 ? most * Math.random() : 0
}
