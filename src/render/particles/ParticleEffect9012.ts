import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PARTICLE_ANGLES = [0, 180, 120, 60, 240, 30, 150, 300, 270, 210, 0]

// Particles are counted from 1. These are the last ones of the inner and of the outer ring.
const LAST_INNER_PARTICLE = 5
const LAST_OUTER_PARTICLE = 10

/** The rings are ellipses, wider than high. */
const RING_SHAPE = { width: 1.2, height: 0.8 }

/** An inner ring of particles, an outer one after a short pause, and a last particle in the middle. */
export class ParticleEffect9012 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const n = this.createCount
    const { distance, scale } = findRing(n)
    const place = this.polarOffset(distance, PARTICLE_ANGLES[n - 1]!, RING_SHAPE.width, RING_SHAPE.height)
    particle.setValues({ ...place, scale })
    if (n === LAST_INNER_PARTICLE) this.pause(3)
  }
}

function findRing(particleNumber: number) {
  if (particleNumber <= LAST_INNER_PARTICLE) return { distance: 150, scale: 1 }
  if (particleNumber <= LAST_OUTER_PARTICLE) return { distance: 240, scale: 1.2 }
  return { distance: 0, scale: 1 }
}
