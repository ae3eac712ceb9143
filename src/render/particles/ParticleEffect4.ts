import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A fan of nine particles that slowly spreads, and a growing one behind it. */
export class ParticleEffect4 extends BatchParticleEffect {
  protected override createEffect() {
    const { effectId, effectId2 } = this.particleInfo
    return this.makeParticle(this.isInFan ? effectId : effectId2)
  }

  protected override setProps(particle: ParticleItemController) {
    if (this.isInFan) {
      const degree = this.degree - 50 + 10 * this.createCount
      particle.setValues({
        ...this.polarOffset(110, degree),
        ...this.speedTowards(1, degree),
        rotation: degree,
      })
      return
    }
    const { degree } = this
    particle.setValues({ ...this.polarOffset(80, degree), rotation: degree, scale: 1.4, scaleStep: 0.04 })
  }

  private get isInFan() {
    return this.createCount <= 9
  }
}
