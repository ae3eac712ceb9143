import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const WIDTHS = [1, 1, 1, 1, 0.5, 0.4, 0.5, 1]

/** A ring that looks outwards, narrow at its far side. */
export class ParticleEffect9044 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const degree = (n * 360) / this.particleInfo.createPerFrame
    particle.setValues({ ...this.polar(200, degree), rotation: -degree })
    particle.setScaleX(WIDTHS[n - 1]!)
  }
}
