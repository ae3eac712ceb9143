import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A missile. */
export class ParticleEffect9999 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues({ ...this.speed(10, this.degree), rotation: -this.degree })
  }
}
