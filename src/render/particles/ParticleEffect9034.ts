import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Particles in each wave, evenly spread. */
const ARM_COUNT = 5

// The spiral turns during the first waves, then contracts, and bursts outwards at last.
const LAST_TURNING_WAVE = 6
const LAST_CONTRACTING_WAVE = 13

/** A spiral of particles that slowly contracts and then bursts outwards. */
export class ParticleEffect9034 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const wave = this.waveNumber
    const { turn, radius, scale, pause } = findPhase(wave)
    const degree = (360 / ARM_COUNT) * this.indexInWave
    const inner = this.polarOffset(radius, degree, 1, 0.5)
    const outer = this.polarOffset(radius, degree + turn, 1, 0.5)
    particle.setValues({ x: inner.x + outer.x, y: inner.y + outer.y, scale, alphaStep: -6 })
    if (pause > 0) this.pause(pause)
  }
}

function findPhase(wave: number) {
  if (wave <= LAST_TURNING_WAVE) return { turn: 180 + 30 * wave, radius: 200, scale: 0.5, pause: 5 }
  if (wave <= LAST_CONTRACTING_WAVE) {
    const size = 19 - wave
    return { turn: 360 + 3 * wave, radius: 20 * size, scale: 0.05 * size, pause: 8 }
  }
  const growth = wave - LAST_CONTRACTING_WAVE
  return { turn: 360 + 5 * wave, radius: 120 + 100 * growth, scale: 0.5 + 0.1 * growth, pause: 0 }
}
