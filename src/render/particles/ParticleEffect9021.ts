import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A particle that flies in from the side. */
export class ParticleEffect9021 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues({ x: -180, speedX: 25, scale: 1.5 })
    particle.setSpeedFrame(8)
  }
}
