import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Particles in the original size of their pictures, whatever scale the template has. */
export class ParticleEffect9014 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleX(1)
    particle.setScaleY(1)
  }
}
