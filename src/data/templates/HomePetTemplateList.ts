import { i16, i32, wireRecord } from '../../net/wire'
import { itemList, numberList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A level of the home's pet: its look, and what it brings back from a hunt. */
export class HomePetTemplateInfo extends wireRecord({
  level: i16,
  /** The numbers of feedings at which the level begins and ends. */
  minExp: i32,
  maxExp: i32,
  /** Effect id, x, y, size in percent. */
  look: numberList,
  freeAwardList: itemList,
  ybAwardList: itemList,
  /** The id of a hunt and its duration in seconds. `ybHuntInfo` also contains the price in diamonds. */
  freeHuntInfo: numberList,
  ybHuntInfo: numberList,
  /** The price of ending a hunt early: a number of seconds, and the diamonds that they cost. */
  timePrice: numberList,
}) {
  get effectId() {
    return this.look[0] ?? 0
  }

  get pos() {
    return { x: this.look[1] ?? 0, y: this.look[2] ?? 0 }
  }

  get scale() {
    return (this.look[3] || 100) / 100
  }
}

/** The levels of the home's pet. */
export class HomePetTemplateList extends TemplateList {
  readonly FOOD_TEMPLATE_ID = 300102
  /** How often a day a player can feed and caress the pets of friends. */
  readonly MAX_HELP_FEED = 50
  readonly MAX_HELP_CARESS = 50

  readonly petList = new Map<number, HomePetTemplateInfo>()
  MAX_LEVEL = 0

  override parseItem() {
    const info = new HomePetTemplateInfo().readFrom(this._data)
    this.petList.set(info.level, info)
    this.MAX_LEVEL = Math.max(this.MAX_LEVEL, info.level)
  }

  getInfoByLevel(level: number) {
    return this.petList.get(level)
  }

  getInfoByExp(exp: number) {
    for (let level = this.MAX_LEVEL; level > 0; level--) {
      const info = this.petList.get(level)
      if (info && info.minExp <= exp) return info
    }
    return undefined
  }
}
