import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A projectile that flies towards the target. */
export class ParticleEffect9999 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues({ ...this.speedTowards(10, this.degree), rotation: -this.degree })
  }
}
