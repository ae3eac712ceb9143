import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** One flies in from the side, the other stands where it was heading. */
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
