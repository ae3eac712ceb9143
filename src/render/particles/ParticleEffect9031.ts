import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** One of twice its height. */
export class ParticleEffect9031 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleY(2)
  }
}
