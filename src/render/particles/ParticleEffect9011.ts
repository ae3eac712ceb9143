import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const FLYING_PARTICLE = { x: -180, speedX: 18, scale: 1.5 }
const FLIGHT_TICKS = 8
const STANDING_PARTICLE = { x: 120, scale: 1.6 }

/** One particle flies in from the side, the other appears on the opposite side. */
export class ParticleEffect9011 extends BatchParticleEffect {
  protected override setProps(particle: ParticleItemController) {
    const isFirst = this.createCount === 1
    particle.setValues(isFirst ? FLYING_PARTICLE : STANDING_PARTICLE)
    if (isFirst) particle.setSpeedFrame(FLIGHT_TICKS)
  }
}
