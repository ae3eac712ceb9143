import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Node } from '../../engine/Node'
import { NumberView } from '../../ui/common/NumberView'

/** How a change of HP concerns the local player. Decides the look of the number. */
export const HitType = { dealt: 1, dealtByPet: 2, taken: 4, healed: 5 } as const

/** For each hit type, the key of its digit pictures in `NameType.numberPathList`. */
const DIGIT_STYLES: Readonly<Record<number, number>> = {
  [HitType.dealt]: 103,
  [HitType.dealtByPet]: 104,
  [HitType.taken]: 101,
  [HitType.healed]: 102,
}

// These characters stand for pictures of the words "miss" and "critical"
const MISS_SIGN = 'm'
const CRITICAL_SIGN = 'b'

/** Misses and critical hits are this much larger. */
const LARGE_SCALE = 1.5

// The frames at which the phases of the animation end: pop up, stand still, drift away, disappear.
const POP_UP_END_FRAME = 10
const STAND_END_FRAME = 20
const DRIFT_END_FRAME = 35
const LIFETIME_FRAMES = 40

// The scale at the start of a phase, and its change in each frame
const POP_UP_SCALE = 0.4
const POP_UP_GROWTH = 0.06
const STAND_GROWTH = 0.03
const DRIFT_SCALE = 1.3
const DRIFT_SHRINKAGE = 0.035

// Pixels per frame
const POP_UP_SPEED = 4
const DRIFT_SPEED = 1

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
  private sizeFactor = 1
  private digitStyle = 0
  private text = ''

  constructor(private readonly container: Node) {}

  setData(value: number, resultType: number, hitType: number) {
    const { attackResult_miss, attackResult_powerHit } = CommonStaticType
    const isMiss = resultType === attackResult_miss
    const isCritical = resultType === attackResult_powerHit
    const change = formatChange(value, hitType)
    this.digitStyle = DIGIT_STYLES[hitType] ?? 0
    if (isMiss) this.text = MISS_SIGN
    else this.text = isCritical ? CRITICAL_SIGN + change : change
    if (isMiss || isCritical) this.sizeFactor = LARGE_SCALE
  }

  play() {
    this.numberView = new NumberView()
    this.numberView.setType(this.digitStyle)
    this.numberView.setNumber(this.text)
    // The number is drawn once before its first tick.
    this.setScale(POP_UP_SCALE * this.sizeFactor)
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
    this.frameCount++
    if (this.frameCount < POP_UP_END_FRAME) this.popUp()
    else if (this.frameCount < STAND_END_FRAME) this.standStill()
    else if (this.frameCount < DRIFT_END_FRAME) this.driftAway()
    else if (this.frameCount >= LIFETIME_FRAMES) this.dispose()
  }

  private popUp() {
    this.move(this.sceneX + this.driftX, this.sceneY + this.driftY - POP_UP_SPEED)
    this.setScale(POP_UP_SCALE * this.sizeFactor + this.frameCount * POP_UP_GROWTH)
  }

  private standStill() {
    this.setScale(this.sizeFactor + (this.frameCount - POP_UP_END_FRAME) * STAND_GROWTH)
  }

  private driftAway() {
    this.move(this.sceneX + this.driftX, this.sceneY - DRIFT_SPEED)
    this.setScale(DRIFT_SCALE * this.sizeFactor - (this.frameCount - STAND_END_FRAME) * DRIFT_SHRINKAGE)
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.numberView?.dispose()
    this.numberView = null
  }
}

/** Damage that the player deals is shown without a minus sign. */
function formatChange(value: number, hitType: number) {
  if (hitType === HitType.taken) return String(value)
  return hitType === HitType.healed ? `+${value}` : String(Math.abs(value))
}
