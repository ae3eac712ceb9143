import { facade } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Point } from '../../engine/geometry'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import { BloodNumber } from '../roles/BloodNumber'

const TICKS_PER_NUMBER = 6
/** Above the victim's feet, in pixels. */
const NUMBER_OFFSET_Y = 80

/** Shows the damage numbers of several hits one after the other. */
export class BloodBehavior {
  private readonly numbers: BloodNumber[] = []
  private place: Readonly<Point> = { x: 0, y: 0 }
  private ticksUntilNextNumber = 1

  constructor(private readonly role: FighterObjectInfo) {}

  /** Takes the HP change and the result of each hit. A hit that changes nothing shows no number, unless it missed. */
  init(dHps: readonly number[], resultTypes: readonly number[], hitType: number) {
    if (!this.role.sceneModule.getView(this.role)?.parent) return
    this.place = { ...this.role.getPos() }
    dHps.forEach((dHp, i) => {
      const result = resultTypes[i] ?? CommonStaticType.attackResult_common
      if (dHp === 0 && result !== CommonStaticType.attackResult_miss) return
      const number = new BloodNumber(facade.layerManager.sceneBloodNode)
      number.setData(dHp, result, hitType)
      this.numbers.push(number)
    })
    if (this.numbers.length > 0) facade.ticker.addTick(this.tick, this)
  }

  tick() {
    if (--this.ticksUntilNextNumber > 0) return
    const number = this.numbers.shift()
    if (!number) {
      this.dispose()
      return
    }
    number.play()
    number.move(this.place.x, this.place.y - NUMBER_OFFSET_Y)
    this.ticksUntilNextNumber = TICKS_PER_NUMBER
  }

  dispose() {
    facade.ticker.removeTick(this.tick, this)
    for (const number of this.numbers) number.dispose()
    this.numbers.length = 0
  }
}
