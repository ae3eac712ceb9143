import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

/** A stream of particles that swings from side to side. */
export class ParticleEffect3 extends BatchParticleEffect {
  /** How much a particle grows with each update. */
  protected readonly scaleStep: number = 0
  private swing = 0
  private swingStep = 10

  protected override setProps(particle: ParticleItemController) {
    this.swing += this.swingStep
    if (this.swing >= 20 || this.swing <= -15) this.swingStep = -this.swingStep
    const speed = this.speedTowards(13 + 14 * Math.random(), this.degree + this.swing)
    particle.setValues({ ...speed, scaleStep: this.scaleStep })
  }
}
