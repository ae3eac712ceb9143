import { num64, u8, wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A level of the furnace, with the properties that it gives. */
export class RongluTemplateInfo extends wireRecord({
  level: u8,
  /** The experience between the previous level and this one. */
  exp: num64,
  attList: propertyList,
}) {
  /** The total experience at which this level is reached. */
  totalExp = 0

  getProByType(type: number) {
    return this.attList.find(({ id }) => id === type)?.value ?? 0
  }
}

/** The levels of the furnace, in which players smelt old equipment. */
export class RongluTemplateList extends TemplateList {
  readonly list = new Map<number, RongluTemplateInfo>()
  _propertyTypeList: number[] = [] // the ids of the properties that the levels raise
  private totalExp = 0

  override parseItem() {
    this.add(new RongluTemplateInfo().readFrom(this._data))
  }

  add(info: RongluTemplateInfo) {
    if (this.list.size === 0) this._propertyTypeList = info.attList.map(({ id }) => id)
    this.totalExp += info.exp
    info.totalExp = this.totalExp
    this.list.set(info.level, info)
  }

  getInfo(level: number) {
    return this.list.get(level)
  }
}
