import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import type { FashionStarTemplateInfo } from '../../data/templates/FashionTemplateList'
import { i16, i32, wireRecord } from '../../net/wire'

/** An outfit and how many stars it has, as the server sends them. */
export class OwnedFashion extends wireRecord({ templateId: i32, star: i16 }) {}

/** An outfit that the player owns. */
export class FashionHuaxingInfo {
  templateId = 0
  star = 0
  /** The table row for the outfit's number of stars, with properties and combat power. */
  template?: FashionStarTemplateInfo

  setData(templateId: number, star: number) {
    this.templateId = templateId
    this.star = star
    this.template = gameData.allTemplates.fashionTemplateList.getFashion(templateId)?.stars.get(star)
  }

  dispose() {
    this.templateId = 0
    this.star = 0
    this.template = undefined
  }
}

/** The outfits of one type that the player owns, and the one that is worn (幻化). */
export class FashionItemInfo extends EventDispatcher {
  /** The owned outfits by template id. */
  readonly huaxingList = new Map<number, FashionHuaxingInfo>()
  /** The template id of the worn outfit, 0 for none. */
  currentHuaxing = 0

  constructor(readonly type: number) {
    super()
  }

  /** Outfits that are not listed stay as they are. */
  setFashions(fashions: readonly OwnedFashion[]) {
    for (const owned of fashions) this.setFashion(owned)
  }

  updateInfo(owned: OwnedFashion) {
    this.setFashion(owned)
    gameData.fashionInfo.doDispatch(this.type, owned.templateId)
  }

  setCurrentHuaxing(id: number) {
    if (id === this.currentHuaxing) return
    this.currentHuaxing = id
    gameData.fashionInfo.doHuaXingDispatch(this.type, id)
  }

  override dispose() {
    this.huaxingList.clear()
    this.currentHuaxing = 0
    super.dispose()
  }

  private setFashion({ templateId, star }: OwnedFashion) {
    this.huaxingList.get(templateId)?.dispose()
    const info = new FashionHuaxingInfo()
    info.setData(templateId, star)
    this.huaxingList.set(templateId, info)
  }
}
