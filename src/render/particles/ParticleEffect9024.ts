import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Large particles close to the middle, one after the other. */
export class ParticleEffect9024 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    particle.setValues({ ...this.polarOffset(40, 120 * n), scale: n === 1 ? 1.6 : 2 })
  }
}
