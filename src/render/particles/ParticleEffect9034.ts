import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** Each wave has five particles, evenly spread around the middle. */
const DEGREES_BETWEEN_PARTICLES = 360 / 5

/** The spiral is twice as wide as high. */
const SPIRAL_SHAPE = { width: 1, height: 0.5 }

// The waves of the spiral first expand, then contract, and at last burst outwards.
const LAST_WAVE_OF_EXPANSION = 6
const LAST_WAVE_OF_CONTRACTION = 13

/** A spiral of particles that expands, contracts and then bursts outwards. */
export class ParticleEffect9034 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const { stepLength, turn, scale, pause } = findPhase(this.waveNumber)
    // Two steps lead from the middle to the particle. The turn between them makes the spiral.
    const direction = DEGREES_BETWEEN_PARTICLES * this.indexInWave
    const firstStep = this.polarOffset(stepLength, direction, SPIRAL_SHAPE.width, SPIRAL_SHAPE.height)
    const secondStep = this.polarOffset(stepLength, direction + turn, SPIRAL_SHAPE.width, SPIRAL_SHAPE.height)
    const place = { x: firstStep.x + secondStep.x, y: firstStep.y + secondStep.y }
    particle.setValues({ ...place, scale, alphaStep: -6 })
    if (pause > 0) this.pause(pause)
  }
}

function findPhase(wave: number) {
  if (wave <= LAST_WAVE_OF_EXPANSION) return { turn: 180 + 30 * wave, stepLength: 200, scale: 0.5, pause: 5 }
  if (wave <= LAST_WAVE_OF_CONTRACTION) {
    const size = 19 - wave
    return { turn: 360 + 3 * wave, stepLength: 20 * size, scale: 0.05 * size, pause: 8 }
  }
  const growth = wave - LAST_WAVE_OF_CONTRACTION
  return { turn: 360 + 5 * wave, stepLength: 120 + 100 * growth, scale: 0.5 + 0.1 * growth, pause: 0 }
}
