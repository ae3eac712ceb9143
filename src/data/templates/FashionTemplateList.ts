import { assert } from '../../core/assert'
import { i8, i16, i32, list, mapped, record, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList, propertyList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** A star of an outfit: the properties that it gives, and the items that it costs. */
export class FashionStarTemplateInfo extends wireRecord({
  /** The combat power that the star adds. */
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

/** An outfit: another look for the character or a companion. */
export class FashionTemplateInfo extends wireRecord({
  templateId: i32,
  type: i16,
  name: str,
  iconPath: str,
  figureId: i32,
  carrer: i8,
  /** Triggers that lead the player to the place where the outfit is available. */
  deploy: triggerList,
  stars: starsByLevel,
}) {
  get maxStars() {
    return Math.max(0, ...this.stars.keys())
  }
}

/** All outfits. */
export class FashionTemplateList extends TemplateList {
  readonly list = new Map<number, FashionTemplateInfo>()
  readonly listbyType = new Map<number, FashionTemplateInfo[]>()

  /** Small slices, because each row contains all stars of an outfit. */
  override getSliceSize() {
    return 40
  }

  override parseItem() {
    this.add(new FashionTemplateInfo().readFrom(this._data))
  }

  add(info: FashionTemplateInfo) {
    this.list.set(info.templateId, info)
    addToList(this.listbyType, info.type, info)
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
