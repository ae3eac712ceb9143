import { DirType } from '../../data/DirType'
import type { Point } from '../../engine/geometry'
import { BatchParticleEffect } from './BatchParticleEffect'
import type { ParticleItemController } from './ParticleItemController'

const SPACING = 20

/** A trail along a path, which fades where it began. */
export class ParticleEffect5 extends BatchParticleEffect {
  protected override stopCreate = true
  private points: readonly Readonly<Point>[] = []
  /** The point that was passed last, and the steps made from there. */
  private index = 0
  private step = 0

  /** Before it is played; a path has two points at least. */
  setPoints(points: readonly Readonly<Point>[], _startX?: number, _startY?: number) {
    this.points = points
    this.stopCreate = points.length < 2
  }

  protected override setProps(particle: ParticleItemController) {
    const { x, y } = this.walk()
    particle.setValues({
      ...this.offset(x, y),
      rotation: 360 * Math.random(),
      scale: 0.6 + 0.4 * Math.random(),
      alphaStep: -10,
    })
  }

  private walk(): Readonly<Point> {
    const from = this.points[this.index]!
    const to = this.points[this.index + 1]!
    const angle = DirType.getRadian(from, to)
    const distance = SPACING * this.step++
    const place = { x: from.x + distance * Math.cos(angle), y: from.y + distance * Math.sin(angle) }
    if (Math.hypot(to.x - place.x, to.y - place.y) >= SPACING) return place
    this.step = 0
    this.index++
    this.stopCreate = this.index === this.points.length - 1
    return to
  }
}
