import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const SPREAD_ANGLES = [0, 15, -15]

/** Three rows of particles that spread like a fan. */
export class ParticleEffect2 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    particle.setValues(this.polarOffset(80 * this.waveNumber, this.degree + SPREAD_ANGLES[this.indexInWave]!))
  }
}
