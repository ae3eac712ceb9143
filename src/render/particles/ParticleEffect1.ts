import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PLACES = [
  { x: 64, y: 48, scale: 0.8 },
  { x: -64, y: 48, scale: 0.8 },
  { x: -96, y: -72, scale: 1.1 },
  { x: 96, y: -72, scale: 1.1 },
]

/** Waves of four, one to each side, ever farther out. */
export class ParticleEffect1 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const { x, y, scale } = PLACES[this.placeInWave]!
    particle.setValues({ ...this.offset(x * this.wave, y * this.wave), scale })
  }
}
