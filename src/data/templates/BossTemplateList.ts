import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList, numberList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** What a world boss drops and how its card looks. */
export class BossTemplateInfo extends wireRecord({
  monsterId: i32,
  bossType: i8,
  description: str,
  items: itemList,
  /** Up to three numbers of tag pictures; without the third the third tag is hidden. */
  flagShow: numberList,
}) {}

/** The world bosses. */
export class BossTemplateList extends TemplateList {
  readonly list = new Map<number, BossTemplateInfo>()
  /** In the order of their monster ids, as the boss panel shows them. */
  readonly sortList: BossTemplateInfo[] = []

  override parseItem() {
    const info = new BossTemplateInfo().readFrom(this._data)
    this.list.set(info.monsterId, info)
    this.sortList.push(info)
  }

  override finishParse() {
    super.finishParse()
    this.sortList.sort((a, b) => a.monsterId - b.monsterId)
  }

  getTemplate(bossId: number) {
    return this.list.get(bossId)
  }
}
