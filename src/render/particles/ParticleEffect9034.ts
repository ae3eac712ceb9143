import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

function spiralAt(wave: number) {
  if (wave <= 6) return { turn: 180 + 30 * wave, radius: 200, scale: 0.5 }
  if (wave <= 13) return { turn: 360 + 3 * wave, radius: 20 * (19 - wave), scale: 0.05 * (19 - wave) }
  return { turn: 360 + 5 * wave, radius: 120 + 100 * (wave - 13), scale: 0.5 + 0.1 * (wave - 13) }
}

/** A spiral of particles that slowly contracts and then bursts outwards. */
export class ParticleEffect9034 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const wave = this.waveNumber
    const degree = 72 * this.indexInWave
    const { turn, radius, scale } = spiralAt(wave)
    const inner = this.polarOffset(radius, degree, 1, 0.5)
    const outer = this.polarOffset(radius, degree + turn, 1, 0.5)
    particle.setValues({ x: inner.x + outer.x, y: inner.y + outer.y, scale, alphaStep: -6 })
    if (wave <= 6) this.pause(5)
    else if (wave <= 13) this.pause(8)
  }
}
