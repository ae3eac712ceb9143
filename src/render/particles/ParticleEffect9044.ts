import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PARTICLE_SCALES_X = [1, 1, 1, 1, 0.5, 0.4, 0.5, 1]

/** A ring of particles that point outwards. Those at the far side are narrower. */
export class ParticleEffect9044 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const degree = (n * 360) / this.particleInfo.createPerFrame
    particle.setValues({ ...this.polarOffset(200, degree), rotation: -degree })
    particle.setScaleX(PARTICLE_SCALES_X[n - 1]!)
  }
}
