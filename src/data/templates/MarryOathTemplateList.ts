import { i8, i16, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { propertyList } from '../compactTexts'
import { PropertyType } from '../PropertyType'
import { TemplateList } from './TemplateList'

/** A marriage ring or a brotherhood token. */
export class MarryOathTemplateInfo extends wireRecord({
  /** The grade. */
  id: i8,
  type: i8,
  name: str,
  iconPath: str,
  /** The price in diamonds. */
  fee: i16,
  attList: propertyList,
}) {
  getFight() {
    return this.attList.reduce((sum, { id, value }) => sum + PropertyType.getFight(id, value), 0)
  }
}

/** The marriage rings and brotherhood tokens, by type. The most expensive ones come first. */
export class MarryOathTemplateList extends TemplateList {
  private readonly list = new Map<number, MarryOathTemplateInfo[]>()

  override parseItem() {
    this.add(new MarryOathTemplateInfo().readFrom(this._data))
  }

  add(info: MarryOathTemplateInfo) {
    addToList(this.list, info.type, info)
  }

  override finishParse() {
    super.finishParse()
    for (const infos of this.list.values()) infos.sort((a, b) => b.fee - a.fee)
  }

  getTemplate(type: number, id: number) {
    return this.list.get(type)?.find(info => info.id === id)
  }

  getTemplateList(type: number) {
    return this.list.get(type)
  }

  /** The ring or token of the highest grade. */
  getBestTempInfo(type: number) {
    return this.list.get(type)?.reduce((best, info) => (info.id > best.id ? info : best))
  }

  /** Whether there is a higher grade than `ringType`. */
  isCanAdvance(type: number, ringType: number) {
    return (this.getBestTempInfo(type)?.id ?? 0) > ringType
  }
}
