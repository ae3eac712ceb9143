import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A row that grows with the distance. */
export class ParticleEffect9022 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    particle.setValues({ ...this.polar(120 * n, this.degree), scale: 0.8 + 0.1 * n })
  }
}
