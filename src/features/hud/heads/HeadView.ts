import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point, Rect } from '../../../engine/geometry'
import type { FighterObjectInfo } from '../../../scene/models/FighterObjectInfo'
import { NumberView } from '../../../ui/common/NumberView'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

export const DIGIT_SCALE = 0.9
const NAME_FONT_SIZE = 18

export const HeadZOrder = {
  board: 0,
  lowerBar: 1,
  bar: 2,
  frame: 3,
  icon: 4,
  badge: 5,
  text: 6,
} as const

/** The area in which touches belong to the portrait. `x` and `fromTop` are its centre. */
export interface TouchZone {
  /** Key in `facade.clickZoneList`. */
  slot: number
  x: number
  /** Distance from the upper edge of the window. */
  fromTop: number
  width: number
  height: number
}

/** A portrait shows the face and the hit points of a fighter on the map. Without a fighter it is hidden. */
export abstract class HeadView<Fighter extends FighterObjectInfo> extends QVNode {
  protected fighter: Fighter | null = null
  private listeners: Disposable[] = []

  protected abstract readonly touchZone: TouchZone

  constructor() {
    super()
    this.visible = false
  }

  /** Shows another fighter, or none. */
  setSceneObjInfo(fighter: Fighter | null) {
    if (fighter === this.fighter) return
    for (const listener of this.listeners) this.drop(listener)
    this.listeners = []
    this.fighter = fighter
    this.visible = fighter !== null
    if (fighter) this.showFighter(fighter)
    else facade.clearClickZone(this.touchZone.slot)
  }

  private showFighter(fighter: Fighter) {
    const { slot, x, fromTop, width, height } = this.touchZone
    facade.setClickZone(slot, x, gameData.winHeight - fromTop, width, height, () => this.onTouch())
    this.listeners = this.listenTo(fighter)
    this.updateView(fighter)
    this.hpUpdateHandler()
  }

  getBox(): Rect {
    const { x, fromTop, width, height } = this.touchZone
    return { x: x - width / 2, y: gameData.winHeight - fromTop - height / 2, width, height }
  }

  hpUpdateHandler() {
    const hp = this.fighter?.getHp() ?? 0
    const maxHp = this.fighter?.getMaxHp() ?? 0
    if (maxHp > 0) this.showHp(hp, maxHp)
    else if (this.fighter) console.log('+++++++++++++最大生命值为0！+++++++++++++')
  }

  protected listenTo(fighter: Fighter): Disposable[] {
    return [this.follow(fighter, EventNames.playerInfo_hpUpdate, this.hpUpdateHandler)]
  }

  protected abstract updateView(fighter: Fighter): void
  protected abstract showHp(hp: number, maxHp: number): void
  /** A portrait without an action of its own still keeps touches from the map below it. */
  protected onTouch() {}

  protected override disposeOwn() {
    if (this.fighter) facade.clearClickZone(this.touchZone.slot)
    super.disposeOwn()
  }

  // ---- parts of a portrait

  protected addPicture(frame: string, { x, y }: Readonly<Point>, order: number) {
    const picture = this.addOwn(new QVSprite(), order)
    picture.setFrame(frame)
    picture.setPosition(x, y)
    return picture
  }

  protected addDigits({ x, y }: Readonly<Point>, digitSet = 0) {
    const digits = this.addOwn(new NumberView(), HeadZOrder.text)
    digits.setType(digitSet, null, DIGIT_SCALE)
    digits.setPosition(x, y)
    return digits
  }

  protected addName({ x, y }: Readonly<Point>) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(NAME_FONT_SIZE, true), HeadZOrder.text)
    label.setPosition(x, y)
    return label
  }
}
