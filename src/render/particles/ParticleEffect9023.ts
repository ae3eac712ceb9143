import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const ANGLES = [0, 180, 120, 60, 240, 30, 150, 300, 270, 210, 0, 120, 60, 240, 30, 150, 300, 210, 0, 120, 60]

/** An inner ring of particles, and after a short pause an outer one. */
export class ParticleEffect9023 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const place = this.polarOffset(n <= 7 ? 150 : 240, ANGLES[n - 1]!, 1.2, 0.8)
    particle.setValues({ ...place, scale: n >= 8 && n <= 10 ? 1.5 : 1 })
    if (n === 7) this.pause(3)
  }
}
