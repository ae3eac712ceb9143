import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const ANGLES = [0, 180, 120, 60, 240, 30, 150, 300, 270, 210, 0]

/** An inner ring of particles, an outer one after a short pause, and a last particle in the middle. */
export class ParticleEffect9012 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const isOuter = n > 5 && n <= 10
    const distance = n <= 5 ? 150 : isOuter ? 240 : 0
    particle.setValues({ ...this.polarOffset(distance, ANGLES[n - 1]!, 1.2, 0.8), scale: isOuter ? 1.2 : 1 })
    if (n === 5) this.pause(3)
  }
}
