import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Tall particles in a row, far apart from each other. */
export class ParticleEffect9042 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polarOffset(120 * this.createCount, this.degree))
    particle.setScaleY(2)
  }
}
