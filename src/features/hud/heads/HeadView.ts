import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Point, Rect } from '../../../engine/geometry'
import type { FighterObjectInfo } from '../../../scene/models/FighterObjectInfo'
import { NumberView } from '../../../ui/common/NumberView'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

export const DIGIT_SCALE = 0.9
const NAME_SIZE = 18

/** What lies over what in a head. */
export const HeadOrder = {
  board: 0,
  lowerBar: 1,
  bar: 2,
  frame: 3,
  icon: 4,
  badge: 5,
  text: 6,
} as const

/** Where touches on a head go: the middle of the zone, from the upper left corner of the window. */
export interface HeadZone {
  slot: number
  x: number
  fromTop: number
  width: number
  height: number
}

/** The head of somebody on the map, with his life; without anybody it is hidden. */
export abstract class HeadView<Shown extends FighterObjectInfo> extends QVNode {
  protected shown: Shown | null = null
  private listening: Disposable[] = []

  protected abstract readonly zone: HeadZone

  constructor() {
    super()
    this.visible = false
  }

  /** The same one again changes nothing. */
  setSceneObjInfo(object: Shown | null) {
    if (object === this.shown) return
    for (const listener of this.listening) this.drop(listener)
    this.listening = []
    this.shown = object
    this.visible = object !== null
    if (!object) {
      facade.clearClickZone(this.zone.slot)
      return
    }
    const { slot, x, fromTop, width, height } = this.zone
    facade.setClickZone(slot, x, gameData.winHeight - fromTop, width, height, () => this.onTouch())
    this.listening = this.listenTo(object)
    this.updateView(object)
    this.hpUpdateHandler()
  }

  getBox(): Rect {
    const { x, fromTop, width, height } = this.zone
    return { x: x - width / 2, y: gameData.winHeight - fromTop - height / 2, width, height }
  }

  hpUpdateHandler() {
    const [hp, maxHp] = [this.shown?.getHp() ?? 0, this.shown?.getMaxHp() ?? 0]
    if (maxHp > 0) this.showHp(hp, maxHp)
    else if (this.shown) console.log('+++++++++++++最大生命值为0！+++++++++++++')
  }

  protected listenTo(object: Shown): Disposable[] {
    return [this.follow(object, EventNames.playerInfo_hpUpdate, this.hpUpdateHandler)]
  }

  protected abstract updateView(object: Shown): void
  protected abstract showHp(hp: number, maxHp: number): void
  /** The touch stops here. */
  protected onTouch() {}

  protected override disposeOwn() {
    if (this.shown) facade.clearClickZone(this.zone.slot)
    super.disposeOwn()
  }

  // ---- what heads are made of

  protected addPicture(frame: string, { x, y }: Readonly<Point>, order: number) {
    const picture = this.addOwn(new QVSprite(), order)
    picture.setFrame(frame)
    picture.setPosition(x, y)
    return picture
  }

  protected addDigits({ x, y }: Readonly<Point>, kind = 0) {
    const digits = this.addOwn(new NumberView(), HeadOrder.text)
    digits.setType(kind, null, DIGIT_SCALE)
    digits.setPosition(x, y)
    return digits
  }

  protected addName({ x, y }: Readonly<Point>) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(NAME_SIZE, true), HeadOrder.text)
    label.setPosition(x, y)
    return label
  }
}
