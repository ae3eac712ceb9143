import { DirType } from '../../data/DirType'
import type { Point } from '../../engine/geometry'
import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const PIXELS_BETWEEN_PARTICLES = 20

/** A trail of particles along a path. Each particle fades out. */
export class ParticleEffect5 extends BatchParticleEffect {
  protected override isCreationOver = true
  private pathPoints: readonly Readonly<Point>[] = []
  /** Index of the path point that was passed last, and the number of particles placed since. */
  private pointIndex = 0
  private particlesSincePathPoint = 0

  /** Must be called before `play`. The path needs at least two points. */
  setPoints(points: readonly Readonly<Point>[], _startX?: number, _startY?: number) {
    this.pathPoints = points
    this.isCreationOver = points.length < 2
  }

  protected override setProps(particle: ParticleItemController) {
    const { x, y } = this.findNextPlace()
    particle.setValues({
      ...this.toNodeOffset(x, y),
      rotation: 360 * Math.random(),
      scale: 0.6 + 0.4 * Math.random(),
      alphaStep: -10,
    })
  }

  private findNextPlace(): Readonly<Point> {
    const from = this.pathPoints[this.pointIndex]!
    const to = this.pathPoints[this.pointIndex + 1]!
    const angle = DirType.getRadian(from, to)
    const distance = PIXELS_BETWEEN_PARTICLES * this.particlesSincePathPoint++
    const place = { x: from.x + distance * Math.cos(angle), y: from.y + distance * Math.sin(angle) }
    const hasReachedNextPoint = Math.hypot(to.x - place.x, to.y - place.y) < PIXELS_BETWEEN_PARTICLES
    if (!hasReachedNextPoint) return place
    this.particlesSincePathPoint = 0
    this.pointIndex++
    this.isCreationOver = this.pointIndex === this.pathPoints.length - 1
    return to
  }
}
