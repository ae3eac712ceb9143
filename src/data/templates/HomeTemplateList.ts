import { i8, i16, i32, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** A level of the player's home. */
export class HomeTemplateInfo extends wireRecord({
  level: i16,
  /** The total home experience at which this level ends. */
  maxExp: i32,
  /** The number of plots in the garden. */
  landAmount: i8,
  landQuality: i8, // unused
}) {}

/** The home levels, and the daily limits for what players can do at home. */
export class HomeTemplateList extends TemplateList {
  readonly MAX_FLANT = 3 // sowings
  readonly MAX_HUNT = 3 // hunts of the pet
  readonly MAX_STEAL = 50 // thefts from friends' gardens
  /** How often friends can steal from one garden. */
  readonly MAX_CAN_STEAL = 10
  readonly MAX_WATER = 50 // waterings of friends' gardens
  /** How often friends can feed one pet. */
  readonly MAX_OTHER_HELP_FEED = 20
  /** The number of caresses after which the pet hatches from its egg. */
  readonly MAX_CARESS_COUNT = 20
  readonly LIANDAN_MATERAL_COUNT = 10 // materials for one use of alchemy
  /** The material of each kind of alchemy. */
  readonly LIANDAN_MATERAL_LIST = [140107, 140104, 140101]

  readonly homeList = new Map<number, HomeTemplateInfo>()

  override parseItem() {
    const info = new HomeTemplateInfo().readFrom(this._data)
    this.homeList.set(info.level, info)
  }

  getInfoByLevel(level: number) {
    return this.homeList.get(level)
  }
}
