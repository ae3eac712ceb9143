import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList, numberList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A world boss: its drops, and the text and tags on its card in the boss panel. */
export class BossTemplateInfo extends wireRecord({
  monsterId: i32,
  bossType: i8, // unused
  description: str,
  items: itemList,
  /** The picture numbers of up to three tags. */
  flagShow: numberList,
}) {}

/** The world bosses. */
export class BossTemplateList extends TemplateList {
  readonly list = new Map<number, BossTemplateInfo>()
  /** Sorted by monster id, which is the order in the boss panel. */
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
