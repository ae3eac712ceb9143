import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A single large particle. */
export class ParticleEffect9053 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleX(2)
    particle.setScaleY(2)
  }
}
