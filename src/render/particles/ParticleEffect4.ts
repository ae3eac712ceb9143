import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PARTICLES_IN_FAN = 9
const DEGREES_BETWEEN_PARTICLES = 10

/** A fan of nine particles that slowly spreads, and behind it a single particle that grows. */
export class ParticleEffect4 extends BatchParticleEffect {
  protected override createEffect() {
    const { effectId, effectId2 } = this.particleInfo
    return this.makeParticle(this.isInFan ? effectId : effectId2)
  }

  protected override setProps(particle: ParticleItemController) {
    if (this.isInFan) this.placeInFan(particle)
    else this.placeBehindFan(particle)
  }

  private placeInFan(particle: ParticleItemController) {
    const middle = (PARTICLES_IN_FAN + 1) / 2
    const degree = this.degree + DEGREES_BETWEEN_PARTICLES * (this.createCount - middle)
    const speed = this.speedTowards(1, degree)
    particle.setValues({ ...this.polarOffset(110, degree), ...speed, rotation: degree })
  }

  private placeBehindFan(particle: ParticleItemController) {
    const { degree } = this
    particle.setValues({ ...this.polarOffset(80, degree), rotation: degree, scale: 1.4, scaleStep: 0.04 })
  }

  private get isInFan() {
    return this.createCount <= PARTICLES_IN_FAN
  }
}
