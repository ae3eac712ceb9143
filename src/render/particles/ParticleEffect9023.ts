import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PARTICLE_ANGLES = [
  0, 180, 120, 60, 240, 30, 150, 300, 270, 210, 0, 120, 60, 240, 30, 150, 300, 210, 0, 120, 60,
]

// The last particle of the inner ring, counted from 1
const LAST_INNER_PARTICLE = 7
// The outer ring begins with large particles. This is the last of them, counted from 1.
const LAST_LARGE_PARTICLE = 10

/** The rings are ellipses, wider than high. */
const RING_SHAPE = { width: 1.2, height: 0.8 }

/** An inner ring of particles, and after a short pause an outer one. */
export class ParticleEffect9023 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const isInner = n <= LAST_INNER_PARTICLE
    const isLarge = !isInner && n <= LAST_LARGE_PARTICLE
    const distance = isInner ? 150 : 240
    const place = this.polarOffset(distance, PARTICLE_ANGLES[n - 1]!, RING_SHAPE.width, RING_SHAPE.height)
    particle.setValues({ ...place, scale: isLarge ? 1.5 : 1 })
    if (n === LAST_INNER_PARTICLE) this.pause(3)
  }
}
