import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Tall particles in a row. */
export class ParticleEffect9013 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polarOffset(100 * this.createCount, this.degree, 1, 0.5))
    particle.setScaleY(2)
  }
}
