import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { BatchEffect } from '../BatchEffect'

/** Position and look of a particle, and what each update adds to them. Rotations are counter-clockwise, in degrees. */
interface ParticleValues extends Point {
  speedX: number
  speedY: number
  alpha: number
  alphaStep: number
  rotation: number
  rotationStep: number
  scale: number
  scaleStep: number
}

const DEFAULT_VALUES: Readonly<ParticleValues> = {
  x: 0,
  y: 0,
  speedX: 0,
  speedY: 0,
  alpha: 255,
  alphaStep: 0,
  rotation: 0,
  rotationStep: 0,
  scale: 1,
  scaleStep: 0,
}

const UNLIMITED = -1

/** A particle: an effect that moves, fades, turns and grows with each update. */
export class ParticleItemController {
  /** Whether the effect has played to its end. */
  isComplete = false
  private readonly item: BatchEffect | null
  private readonly values = { ...DEFAULT_VALUES }
  /** The values that the effect has already got, so that only changes are passed on. */
  private readonly sent = { ...DEFAULT_VALUES, alpha: 0 }
  private maxMovingFrames = UNLIMITED
  private frameCount = 0

  constructor(effectId: number, batchNode: Node) {
    this.item = facade.effectManager.make(effectId, { autoDispose: false, keepAtlas: true })
    if (!this.item) {
      this.isComplete = true
      return
    }
    this.item.setCallback(this.playComplete, this).setContainer(batchNode)
    this.item.play()
    this.setPros()
  }

  /** Values that are left out return to their defaults. Visible from the next update on. */
  setValues(values: Partial<ParticleValues>) {
    Object.assign(this.values, DEFAULT_VALUES, values)
  }

  /** The particle stops moving after this many updates. */
  setSpeedFrame(count: number) {
    this.maxMovingFrames = count
  }

  setScaleX(value: number) {
    this.item?.setScaleX(value)
  }

  setScaleY(value: number) {
    this.item?.setScaleY(value)
  }

  setAnchorPoint(point: Readonly<Point>) {
    this.item?.setAnchorPoint(point)
  }

  update() {
    this.frameCount++
    if (this.isComplete) return
    const { values } = this
    if (this.maxMovingFrames === UNLIMITED || this.frameCount <= this.maxMovingFrames) {
      values.x += values.speedX
      values.y += values.speedY
    }
    values.alpha = Math.min(255, Math.max(0, values.alpha + values.alphaStep))
    values.rotation += values.rotationStep
    values.scale += values.scaleStep
    this.setPros()
  }

  playComplete() {
    this.isComplete = true
  }

  dispose() {
    this.item?.dispose()
  }

  /** Passes the changed values on to the effect. */
  private setPros() {
    const { item, values, sent } = this
    if (!item) return
    const { x, y, alpha, scale, rotation } = values
    if (x !== sent.x || y !== sent.y) item.move(x, y)
    if (alpha !== sent.alpha) item.setAlpha(alpha)
    if (alpha <= 0 && sent.alpha > 0) item.removeFromContainer()
    if (scale !== sent.scale) item.setScale(scale)
    if (rotation !== sent.rotation) item.setRotate(-rotation)
    sent.x = x
    sent.y = y
    sent.alpha = alpha
    sent.scale = scale
    sent.rotation = rotation
  }
}
