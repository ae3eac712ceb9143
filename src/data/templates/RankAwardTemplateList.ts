import { i32, u8, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList, numberList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The types of rewards: first for the ranks of a ranking, then for points or damage that open a box. */
export const RankAwardType = {
  duel: 10,
  clubWar: 12,
  warGodsTopLayer: 16,
  warOfKings: 25,
  warGodsMiddleLayer: 28,
  warGodsBottomLayer: 29,
  melee: 30,
  clubBoss: 17,
  campMelee: 18,
  peoplesBoss: 32,

  dailyActivities: 20,
  warGodsTrial: 21,
  clubTrial: 23,
  treasureHunt: 26,
} as const

/** The reward for a range of ranks in a ranking or an event. */
export class RankAwardTemplateInfo extends wireRecord({
  id: i32,
  /** The id of the ranking or event. */
  type: u8,
  /** The immortal rank that a player must have. */
  stage: i32,
  /** The first and the last rank. For activity points, `minLevel` is the number of points for the reward. */
  minLevel: i32,
  maxLevel: i32,
  /** The title that the player gets; 0 is none. */
  tittleId: i32,
  awardList: itemList,
  /** For reward boxes: what unlocks them, such as the damage dealt to a boss. */
  exCondition: numberList,
  exAwardList: itemList, // unused
}) {}

/** The rewards of all rankings and events. */
export class RankAwardTemplateList extends TemplateList {
  readonly list = new Map<number, RankAwardTemplateInfo>()
  readonly typeList = new Map<number, RankAwardTemplateInfo[]>()

  override parseItem() {
    const info = new RankAwardTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    addToList(this.typeList, info.type, info)
  }

  getInfo(id: number) {
    return this.list.get(id)
  }

  getTypeList(type: number) {
    return this.typeList.get(type)
  }
}
