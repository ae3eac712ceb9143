import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** As large as it is drawn, whatever its template says. */
export class ParticleEffect9014 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setScaleX(1)
    particle.setScaleY(1)
  }
}
