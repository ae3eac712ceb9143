import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Node } from '../../engine/Node'
import { NumberView } from '../../ui/common/NumberView'

/** Who lost or gained HP, and through whom. Decides the look of the number. */
export const HitType = { dealt: 1, dealtByPet: 2, taken: 4, healed: 5 } as const

/** For each hit type, the key of its digit pictures in `NameType.numberPathList`. */
const DIGIT_STYLES: Readonly<Record<number, number>> = {
  [HitType.dealt]: 103,
  [HitType.dealtByPet]: 104,
  [HitType.taken]: 101,
  [HitType.healed]: 102,
}

/** Misses and critical hits are this much larger. */
const LARGE_SCALE = 1.5

// The frames at which the phases of the animation end: pop up, stand still, drift away, disappear.
const POP_UP_END = 10
const STAND_END = 20
const DRIFT_END = 35
const LIFETIME = 40
const START_SCALE = 0.4

/** The number that floats over a fighter whose HP changes. */
export class BloodNumber {
  private frameCount = 0
  private numberView: NumberView | null = null
  /** Random, so that several numbers don't cover each other. */
  private readonly driftX = Math.random() * 8 - 4
  private readonly driftY = Math.random() * -3
  // In map coordinates, with y downwards.
  private sceneX = 0
  private sceneY = 0
  private scaleRate = 1
  private digitStyle = 0
  private text = ''

  constructor(private readonly container: Node) {}

  setData(value: number, resultType: number, hitType: number) {
    const { attackResult_miss, attackResult_powerHit } = CommonStaticType
    this.digitStyle = DIGIT_STYLES[hitType] ?? 0
    if (hitType === HitType.taken) this.text = String(value)
    else this.text = hitType === HitType.healed ? `+${value}` : String(Math.abs(value))
    if (resultType === attackResult_miss) this.text = 'm'
    else if (resultType === attackResult_powerHit) this.text = `b${this.text}`
    else return
    this.scaleRate = LARGE_SCALE
  }

  play() {
    this.numberView = new NumberView()
    this.numberView.setType(this.digitStyle)
    this.numberView.setNumber(this.text)
    // The number is drawn once before its first tick.
    this.setScale(START_SCALE * this.scaleRate)
    this.move(this.sceneX, this.sceneY)
    this.container.addChild(this.numberView)
    facade.ticker.addTick(this.tick, this)
  }

  move(x: number, y: number) {
    this.sceneX = x
    this.sceneY = y
    this.numberView?.setPosition(x, -y)
  }

  setScale(value: number) {
    this.numberView?.setScale(value)
  }

  tick() {
    const frame = ++this.frameCount
    const { driftX, driftY, sceneX, sceneY, scaleRate } = this
    if (frame >= LIFETIME) {
      this.dispose()
    } else if (frame < POP_UP_END) {
      this.move(sceneX + driftX, sceneY + driftY - 4)
      this.setScale(START_SCALE * scaleRate + frame * 0.06)
    } else if (frame < STAND_END) {
      this.setScale(scaleRate + (frame - POP_UP_END) * 0.03)
    } else if (frame < DRIFT_END) {
      this.move(sceneX + driftX, sceneY - 1)
      this.setScale(1.3 * scaleRate - (frame - STAND_END) * 0.035)
    }
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.numberView?.dispose()
    this.numberView = null
  }
}
