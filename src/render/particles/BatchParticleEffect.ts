import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { ParticleInfo } from './ParticleInfoList'
import { ParticleItemController } from './ParticleItemController'

const RADIANS = Math.PI / 180

/**
 * Makes particles by the plan of its row, and ends with it. They all stand in one node. A member of the family says
 * where each one begins and how it moves; this one leaves them in the middle.
 */
export class BatchParticleEffect {
  /** How many were made, with the one that is being placed. */
  protected createCount = 0
  protected stopCreate = false
  /** From the one who strikes to the one who is hit, in degrees as the map counts. */
  protected degree = 0

  private readonly batchNode = facade.displayFactory.newQVNode()
  private readonly yflag: number
  private particles: ParticleItemController[] = []
  private frameCount = -1
  private pauseTick = -1

  /** The container outlives the effect. */
  constructor(
    container: Node,
    protected readonly particleInfo: ParticleInfo,
  ) {
    // The map counts downwards, the screen upwards.
    this.yflag = particleInfo.isScene ? -1 : 1
    container.addChild(this.batchNode)
  }

  play() {
    this.frameCount = -1
    facade.ticker.addTick(this.tick, this)
  }

  move(x: number, y: number) {
    this.batchNode.setPosition(x, y)
  }

  /** Turns everything, clockwise. */
  setRotate(degrees: number) {
    this.batchNode.rotation = degrees
  }

  setDegree(degrees: number) {
    this.degree = degrees
  }

  /** A pause stops the plan, but not the particles. */
  tick() {
    this.updateParticles()
    if (this.pauseTick > 0) {
      this.pauseTick--
      return
    }
    this.frameCount++
    const { life, createDFrame, createPerFrame, totalCount } = this.particleInfo
    if (this.frameCount === life) {
      this.dispose()
      return
    }
    if (this.frameCount % createDFrame !== 0) return
    for (let i = 0; i < createPerFrame && this.createCount < totalCount && !this.stopCreate; i++) {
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

  // ---- for the members

  protected createEffect() {
    return this.makeParticle(this.particleInfo.effectId)
  }

  protected setProps(_particle: ParticleItemController) {}

  protected makeParticle(effectId: number) {
    return new ParticleItemController(effectId, this.batchNode)
  }

  protected pause(frames: number) {
    this.pauseTick = frames
  }

  /** Which of the groups that are made together this one belongs to, from 1 on. */
  protected get wave() {
    return Math.ceil(this.createCount / this.particleInfo.createPerFrame)
  }

  /** From 1 on; the last of a wave has 0. */
  protected get placeInWave() {
    return this.createCount % this.particleInfo.createPerFrame
  }

  /** Offsets and angles are given as the map counts. */
  protected offset(x: number, y: number): Point {
    return { x, y: y * this.yflag }
  }

  /** A point on a circle, or on one that is stretched. */
  protected polar(distance: number, degrees: number, width = 1, height = 1) {
    const angle = degrees * RADIANS
    return this.offset(distance * width * Math.cos(angle), distance * height * Math.sin(angle))
  }

  protected speed(pixels: number, degrees: number) {
    const { x, y } = this.polar(pixels, degrees)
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
