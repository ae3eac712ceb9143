import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

// Degrees to either side at which the stream turns back
const MAX_SWING_DEGREES = 20
const MIN_SWING_DEGREES = -15

/** A stream of particles that swings from side to side. */
export class ParticleEffect3 extends BatchParticleEffect {
  /** How much a particle grows with each update. */
  protected readonly scaleStep: number = 0
  private swingDegrees = 0
  private swingStep = 10

  protected override setProps(particle: ParticleItemController) {
    this.swingDegrees += this.swingStep
    if (this.swingDegrees >= MAX_SWING_DEGREES || this.swingDegrees <= MIN_SWING_DEGREES)
      this.swingStep = -this.swingStep
    const pixelsPerUpdate = 13 + 14 * Math.random()
    const speed = this.speedTowards(pixelsPerUpdate, this.degree + this.swingDegrees)
    particle.setValues({ ...speed, scaleStep: this.scaleStep })
  }
}
