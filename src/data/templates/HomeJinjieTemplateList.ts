import { i16, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A quality of the garden's soil. */
export class HomeJinjieTemplateInfo extends wireRecord({
  quality: i16,
  name: str,
  /** What the next quality costs: item id, count, and diamonds for each piece that is missing. */
  metarialList: itemList,
  needHomeLevel: i16,
  /** The yield, in percent of that of plain soil. */
  mulriple: i16,
}) {}

/** The qualities of the garden's soil. */
export class HomeJinjieTemplateList extends TemplateList {
  private readonly qualityList = new Map<number, HomeJinjieTemplateInfo>()
  MAX_QUALITY = 0

  override parseItem() {
    const info = new HomeJinjieTemplateInfo().readFrom(this._data)
    this.qualityList.set(info.quality, info)
    this.MAX_QUALITY = Math.max(this.MAX_QUALITY, info.quality)
  }

  getInfoByQuality(quality: number) {
    return this.qualityList.get(quality)
  }
}
