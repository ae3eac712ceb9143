import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const SPREAD = [0, 15, -15]

/** Three rays beside one another. */
export class ParticleEffect2 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polar(80 * this.wave, this.degree + SPREAD[this.placeInWave]!))
  }
}
