import { i8, i32, mapped, str, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

const commaSeparatedTexts = mapped<string, string[]>(
  str,
  text => (text ? text.split(',') : []),
  texts => texts.join(','),
)

/** A title that players can earn and display. */
export class TitleTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  /** The kind of title. Each kind has a tab in the title panel. */
  type: i8,
  /** The duration in seconds; 0 is forever. */
  time: i32,
  /** The combat power that the title adds. */
  fight: i32,
  propertys: propertyList,
  descript: str,
  /** The name of a picture, or the id of an effect, as `resouceType` says. */
  picPath: str,
  quality: i8, // unused
  resouceType: i8,
  agentIdList: commaSeparatedTexts, // unused
  /** The item that represents the title in lists of rewards. */
  itemTempId: i32,
}) {}

export class TitleTemplateList extends TemplateList {
  readonly titles = new Map<number, TitleTemplateInfo>()
  readonly titleTypes = new Map<number, TitleTemplateInfo[]>()

  override parseItem() {
    const info = new TitleTemplateInfo().readFrom(this._data)
    this.titles.set(info.id, info)
    addToList(this.titleTypes, info.type, info)
  }

  getTitle(id: number) {
    return this.titles.get(id)
  }

  getTitlesByType(kind: number) {
    return this.titleTypes.get(kind)
  }
}
