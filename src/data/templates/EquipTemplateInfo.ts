import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { wireRecord } from '../../net/wire'
import { propertyList } from '../compactTexts'
import { ItemTemplateInfo } from './ItemTemplateInfo'

/** Something to wear. */
export class EquipTemplateInfo extends wireRecord({ basePropertyList: propertyList }, ItemTemplateInfo) {
  /** The item whose look stands in while the extension packages are missing; 0 is none. */
  defaultFigure = 0
  private standIn?: ItemTemplateInfo

  /** The stand-in is the second of two texts, and stands there only when the first is not empty. */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (bytes.readString() !== '') this.defaultFigure = Number.parseInt(bytes.readString(), 10) || 0
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (this.defaultFigure === 0) {
      bytes.writeString('')
      return
    }
    bytes.writeString(String(this.defaultFigure))
    bytes.writeString(String(this.defaultFigure))
  }

  /** The row whose look is drawn. */
  getFigureTemplate(): ItemTemplateInfo {
    if (this.defaultFigure <= 0 || !gameData.needLoadExtSource()) return this
    this.standIn ??= gameData.allTemplates.itemTemplateList.getItem(this.defaultFigure) ?? this
    return this.standIn
  }

  override getPicPath() {
    return this.getFigureTemplate()._picPath
  }
}
