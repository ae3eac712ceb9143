import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A single tall particle. */
export class ParticleEffect9031 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleY(2)
  }
}
