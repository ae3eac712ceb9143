import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** High ones in a row. */
export class ParticleEffect9013 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polar(100 * this.createCount, this.degree, 1, 0.5))
    particle.setScaleY(2)
  }
}
