import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { ItemTemplateInfo } from './ItemTemplateInfo'

/** A piece of equipment. */
export class EquipTemplateInfo extends wireRecord({ basePropertyList: propertyList }, ItemTemplateInfo) {
  /** The item whose look replaces this one's while the extension packs are not downloaded; 0 is none. */
  defaultFigure = 0
  private defaultItem?: ItemTemplateInfo

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    // The default figure is sent twice. The first text only says whether the second one follows.
    const hasDefaultFigure = bytes.readString() !== ''
    if (hasDefaultFigure) this.defaultFigure = Number.parseInt(bytes.readString(), 10) || 0
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    const hasDefaultFigure = this.defaultFigure !== 0
    const figureText = hasDefaultFigure ? String(this.defaultFigure) : ''
    bytes.writeString(figureText)
    if (hasDefaultFigure) bytes.writeString(figureText)
  }

  /** The item whose look is shown: this one, or the default one while the extension packs are not downloaded. */
  getFigureTemplate(): ItemTemplateInfo {
    if (this.defaultFigure <= 0 || !gameData.needLoadExtSource()) return this
    this.defaultItem ??= gameData.allTemplates.itemTemplateList.getItem(this.defaultFigure) ?? this
    return this.defaultItem
  }

  override getPicPath() {
    return this.getFigureTemplate()._picPath
  }
}
