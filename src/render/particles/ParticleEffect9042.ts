import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** High ones in a row, far from one another. */
export class ParticleEffect9042 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polar(120 * this.createCount, this.degree))
    particle.setScaleY(2)
  }
}
