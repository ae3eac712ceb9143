import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** One particle flies in from the side, the other appears on the opposite side. */
export class ParticleEffect9011 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    if (this.createCount === 2) {
      particle.setValues({ x: 120, scale: 1.6 })
      return
    }
    particle.setValues({ x: -180, speedX: 18, scale: 1.5 })
    particle.setSpeedFrame(8)
  }
}
