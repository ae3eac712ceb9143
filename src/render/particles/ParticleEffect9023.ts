import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const ANGLES = [0, 180, 120, 60, 240, 30, 150, 300, 270, 210, 0, 120, 60, 240, 30, 150, 300, 210, 0, 120, 60]

// The number of the last particle in the inner ring
const INNER_RING_END = 7
// The number of the last large particle in the outer ring
const LARGE_PARTICLES_END = 10

/** The rings are ellipses, wider than high. */
const RING_SHAPE = { width: 1.2, height: 0.8 }

/** An inner ring of particles, and after a short pause an outer one. */
export class ParticleEffect9023 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const isInner = n <= INNER_RING_END
    const isLarge = !isInner && n <= LARGE_PARTICLES_END
    const distance = isInner ? 150 : 240
    const place = this.polarOffset(distance, ANGLES[n - 1]!, RING_SHAPE.width, RING_SHAPE.height)
    particle.setValues({ ...place, scale: isLarge ? 1.5 : 1 })
    if (n === INNER_RING_END) this.pause(3)
  }
}
