import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** One of twice its size. */
export class ParticleEffect9053 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleX(2)
    particle.setScaleY(2)
  }
}
