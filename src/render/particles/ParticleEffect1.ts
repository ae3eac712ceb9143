import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PARTICLES_OF_FIRST_WAVE = [
  { x: 64, y: 48, scale: 0.8 },
  { x: -64, y: 48, scale: 0.8 },
  { x: -96, y: -72, scale: 1.1 },
  { x: 96, y: -72, scale: 1.1 },
]

/** Waves of four particles in the diagonal directions, each wave farther out. */
export class ParticleEffect1 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const { x, y, scale } = PARTICLES_OF_FIRST_WAVE[this.indexInWave]!
    particle.setValues({ ...this.toNodeOffset(x * this.waveNumber, y * this.waveNumber), scale })
  }
}
