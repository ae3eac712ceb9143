import { assert } from '../../core/assert'
import { i8, i16, i32, list, mapped, record, str, wireRecord } from '../../net/wire'
import { itemList, propertyList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** What a star of a fashion gives and costs. */
export class FashionStarTemplateInfo extends wireRecord({
  fightValue: i32,
  level: i16,
  attrStr: propertyList,
  needItems: itemList,
}) {}

const starsByLevel = mapped(
  list(i16, record(FashionStarTemplateInfo)),
  stars => new Map(stars.map(star => [star.level, star])),
  byLevel => [...byLevel.values()],
)

/** Another look for the body or for one of its companions. */
export class FashionTemplateInfo extends wireRecord({
  templateId: i32,
  type: i16,
  name: str,
  iconPath: str,
  figureId: i32,
  carrer: i8,
  /** The way to where it is got. */
  deploy: triggerList,
  stars: starsByLevel,
}) {
  get maxStars() {
    return Math.max(0, ...this.stars.keys())
  }
}

/** The fashions of every type. */
export class FashionTemplateList extends TemplateList {
  readonly list = new Map<number, FashionTemplateInfo>()
  readonly listbyType = new Map<number, FashionTemplateInfo[]>()

  /** A fashion carries all its stars along. */
  override getSliceSize() {
    return 40
  }

  override parseItem() {
    this.add(new FashionTemplateInfo().readFrom(this._data))
  }

  add(info: FashionTemplateInfo) {
    this.list.set(info.templateId, info)
    fileUnder(this.listbyType, info.type, info)
  }

  getFashion(id: number | string) {
    const info = this.list.get(Number.parseInt(`${id}`, 10))
    assert(info, `时装模板数据为空，id：${id}`)
    return info
  }

  getList(type: number) {
    return this.listbyType.get(type)
  }

  getListByTypeAndCarrer(type: number, carrer: number) {
    return this.getList(type)?.filter(info => info.carrer === carrer)
  }
}
