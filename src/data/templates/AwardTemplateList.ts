import { i16, i32, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The types of rewards that players can claim. */
export const AwardType = {
  /** For stars in the cultivation copy (修仙之路). */
  cultivation: 1,
  demonTower: 2,
  general: 3,
  monthCard: 5,
  /** For players who return after a long time. */
  returnGift: 6,
  impHunt: 7,
  atlas: 22,
  outfits: 23,
  /** For downloading the extension pack. */
  extensionPack: 24,
  bounty: 25,
} as const

/** A reward that players can claim, such as a star box, a daily reward, a gift or a bounty. */
export class AwardTemplateInfo extends wireRecord({
  id: i32,
  type: i16,
  /** Depends on the type: a rank, a number of stars, an amount of experience or a list of items. */
  condition: str,
  awardList: itemList,
}) {}

export class AwardTemplateList extends TemplateList {
  private readonly list = new Map<number, AwardTemplateInfo>()
  readonly typeList = new Map<number, AwardTemplateInfo[]>()

  override parseItem() {
    const info = new AwardTemplateInfo().readFrom(this._data)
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
