import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A row of particles, each larger and farther away than the one before. */
export class ParticleEffect9022 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    particle.setValues({ ...this.polarOffset(120 * n, this.degree), scale: 0.8 + 0.1 * n })
  }
}
