import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ParticleInfo } from './ParticleInfoList'
import { ParticleItemController } from './ParticleItemController'

const RADIANS_PER_DEGREE = Math.PI / 180

/**
 * Creates particles as its `ParticleInfo` says, and ends after its lifetime. Subclasses decide where each particle
 * starts and how it moves; without a subclass all particles stay in the middle.
 */
export class BatchParticleEffect {
  /** The number of created particles, including the one for which `setProps` is running. */
  protected createCount = 0
  protected isCreationOver = false
  /** The direction from the attacker to the target, in degrees on the map. */
  protected degree = 0

  private readonly batchNode = facade.displayFactory.newQVNode()
  private readonly yDirection: number
  private particles: ParticleItemController[] = []
  private frameCount = -1
  private pauseTicksLeft = -1

  constructor(
    container: Node,
    protected readonly particleInfo: ParticleInfo,
  ) {
    // On the map y points downwards, on the screen upwards.
    this.yDirection = particleInfo.isScene ? -1 : 1
    container.addChild(this.batchNode)
  }

  play() {
    this.frameCount = -1
    facade.ticker.addTick(this.tick, this)
  }

  move(x: number, y: number) {
    this.batchNode.setPosition(x, y)
  }

  /** Rotates the whole effect clockwise. */
  setRotate(degrees: number) {
    this.batchNode.rotation = degrees
  }

  setDegree(degrees: number) {
    this.degree = degrees
  }

  /** During a pause no particles are created and the lifetime does not pass, but existing particles go on. */
  tick() {
    this.updateParticles()
    if (this.pauseTicksLeft > 0) {
      this.pauseTicksLeft--
      return
    }
    this.frameCount++
    const { life, createDFrame } = this.particleInfo
    if (this.frameCount === life) this.dispose()
    else if (this.frameCount % createDFrame === 0) this.createWave()
  }

  private createWave() {
    const { createPerFrame, totalCount } = this.particleInfo
    for (let i = 0; i < createPerFrame; i++) {
      if (this.isCreationOver || this.createCount >= totalCount) return
      this.createCount++
      const particle = this.createEffect()
      this.setProps(particle)
      this.particles.push(particle)
    }
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    for (const particle of this.particles) particle.dispose()
    this.particles = []
    this.batchNode.dispose()
  }

  // ---- for subclasses

  protected createEffect() {
    return this.makeParticle(this.particleInfo.effectId)
  }

  protected setProps(_particle: ParticleItemController) {}

  protected makeParticle(effectId: number) {
    return new ParticleItemController(effectId, this.batchNode)
  }

  protected pause(frames: number) {
    this.pauseTicksLeft = frames
  }

  /** Particles are created in waves. This is the number of the current wave, starting at 1. */
  protected get waveNumber() {
    return Math.ceil(this.createCount / this.particleInfo.createPerFrame)
  }

  /** The particles of a wave are numbered from 1, but the last one has the number 0. */
  protected get indexInWave() {
    return this.createCount % this.particleInfo.createPerFrame
  }

  /** Converts an offset on the map to the node of the effect. */
  protected toNodeOffset(x: number, y: number): Point {
    return { x, y: y * this.yDirection }
  }

  /** The point at this distance and angle on the map. `width` and `height` stretch the circle to an ellipse. */
  protected polarOffset(distance: number, degrees: number, width = 1, height = 1) {
    const angle = degrees * RADIANS_PER_DEGREE
    return this.toNodeOffset(distance * width * Math.cos(angle), distance * height * Math.sin(angle))
  }

  protected speedTowards(pixels: number, degrees: number) {
    const { x, y } = this.polarOffset(pixels, degrees)
    return { speedX: x, speedY: y }
  }

  private updateParticles() {
    const { particles } = this
    for (let i = particles.length - 1; i >= 0; i--) {
      const particle = particles[i]!
      particle.update()
      if (!particle.isComplete) continue
      particle.dispose()
      particles.splice(i, 1)
    }
  }
}
