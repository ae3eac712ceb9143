import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Node } from '../../engine/Node'
import { NumberView } from '../../ui/common/NumberView'

/** Whose life changes, and through whom. */
export const HitType = { dealt: 1, dealtByPet: 2, taken: 4, healed: 5 } as const

/** The pictures of `NameType.numberPathList`. */
const DIGITS: Readonly<Record<number, number>> = {
  [HitType.dealt]: 103,
  [HitType.dealtByPet]: 104,
  [HitType.taken]: 101,
  [HitType.healed]: 102,
}

/** Of misses and heavy hits. */
const LARGE = 1.5

// Frames: it pops up, stands, drifts away, stands again and is gone.
const STANDS = 10
const DRIFTS = 20
const RESTS = 35
const LIFE = 40
/** Of its size it begins with. */
const BUD = 0.4

/** A number that rises over a fighter when his life changes. */
export class BloodNumber {
  private frameCount = 0
  private numView: NumberView | null = null
  /** Each leans its own way. */
  private readonly driftX = Math.random() * 8 - 4
  private readonly driftY = Math.random() * -3
  // As the map counts, with y downwards
  private sceneX = 0
  private sceneY = 0
  private scaleRate = 1
  private digits = 0
  private text = ''

  constructor(private readonly container: Node) {}

  setData(value: number, resultType: number, hitType: number) {
    const { attackResult_miss, attackResult_powerHit } = CommonStaticType
    this.digits = DIGITS[hitType] ?? 0
    if (hitType === HitType.taken) this.text = String(value)
    else this.text = hitType === HitType.healed ? `+${value}` : String(Math.abs(value))
    if (resultType === attackResult_miss) this.text = 'm'
    else if (resultType === attackResult_powerHit) this.text = `b${this.text}`
    else return
    this.scaleRate = LARGE
  }

  play() {
    this.numView = new NumberView()
    this.numView.setType(this.digits)
    this.numView.setNumber(this.text)
    // It is seen once before its first tick.
    this.setScale(BUD * this.scaleRate)
    this.move(this.sceneX, this.sceneY)
    this.container.addChild(this.numView)
    facade.ticker.addTick(this.tick, this)
  }

  move(x: number, y: number) {
    this.sceneX = x
    this.sceneY = y
    this.numView?.setPosition(x, -y)
  }

  setScale(value: number) {
    this.numView?.setScale(value)
  }

  tick() {
    const frame = ++this.frameCount
    const { driftX, driftY, sceneX, sceneY, scaleRate } = this
    if (frame >= LIFE) {
      this.dispose()
    } else if (frame < STANDS) {
      this.move(sceneX + driftX, sceneY + driftY - 4)
      this.setScale(BUD * scaleRate + frame * 0.06)
    } else if (frame < DRIFTS) {
      this.setScale(scaleRate + (frame - STANDS) * 0.03)
    } else if (frame < RESTS) {
      this.move(sceneX + driftX, sceneY - 1)
      this.setScale(1.3 * scaleRate - (frame - DRIFTS) * 0.035)
    }
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.numView?.dispose()
    this.numView = null
  }
}
