import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, record, struct, u8, wireRecord } from '../../net/wire'
import { FashionItemInfo, OwnedFashion } from './FashionItemInfo'
import { findCompanionType, findSkinType } from './skinTypes'

/**
 * A look that is worn. The id is 0 if nothing of that type is worn, else:
 * - for an outfit, its template id
 * - for a companion, the number of a star, which tells the stage whose shape it has (see `AdvanceItem.currentUseStar`)
 */
export const usedShape = { type: i16, id: i32 }

export class FashionTypeRecord extends wireRecord({
  type: i16,
  usedShapes: list(i8, struct(usedShape)),
  fashions: list(u8, record(OwnedFashion)),
}) {}

export class FashionListRecord extends wireRecord({ types: list(u8, record(FashionTypeRecord)) }) {}

export class FashionRecord extends wireRecord({ type: i16, fashion: record(OwnedFashion) }) {}

/** The claimed rewards of the atlas and of the outfit sets. Each number is the progress that a reward required. */
export class CollectionAwards extends wireRecord({
  tuJianAwardRecord: list(i8, i16),
  huanZhuangAwardRecord: list(i8, i16),
}) {}

/**
 * The outfits that the player owns and wears: his clothes, the skins of his companions, and the cards of the atlas. A
 * companion shows either a skin or the shape of one of its stages.
 */
export class FashionInfo extends EventDispatcher {
  /** By outfit type. */
  readonly list = new Map<number, FashionItemInfo>()
  /** True until the first list after a login has been read. Until then, outfits fire no events. */
  isFirstUpdate = true
  // The claimed rewards of the atlas and of the outfit sets, see `CollectionAwards`
  tuJianAwardRecord: readonly number[] = []
  huanZhuangAwardRecord: readonly number[] = []

  init(bytes: ByteArray) {
    for (const { type, usedShapes, fashions } of new FashionListRecord().readFrom(bytes).types) {
      const info = this.getOrAddFashion(type)
      for (const used of usedShapes) this.setHuaXing(used.type, used.id)
      info.setFashions(fashions)
    }
    this.isFirstUpdate = false
  }

  /** Reads an outfit that is new, or whose number of stars has changed. */
  updateInfo(bytes: ByteArray) {
    const { type, fashion } = new FashionRecord().readFrom(bytes)
    this.getOrAddFashion(type).updateInfo(fashion)
  }

  /** Changes the worn outfit or shape, see `usedShape`. A companion shows either a skin or the shape of a stage. */
  setHuaXing(type: number, id: number) {
    if (CommonStaticType.isFashion(type)) this.wearOutfit(type, id)
    else this.wearShape(type, id)
  }

  /** Announces that an outfit is new, or that its number of stars has changed. */
  doDispatch(type: number, templateId: number) {
    if (!this.isFirstUpdate) this.tell(EventNames.fashion_infoUpdate, [type, templateId])
  }

  /** Announces that another outfit of this type is worn. */
  doHuaXingDispatch(type: number, id: number) {
    if (!this.isFirstUpdate) this.tell(EventNames.fashion_hauxingUpdate, [type, id])
  }

  /** Reads which rewards of the atlas and of the outfit sets are claimed. */
  tuJianAwardRecordUpdate(bytes: ByteArray) {
    Object.assign(this, new CollectionAwards().readFrom(bytes))
    this.tell(EventNames.tuJian_awardUpdate)
  }

  getFashion(type: number) {
    return this.list.get(type)
  }

  /** Undefined for an outfit that the player does not own. */
  getFashionInfo(type: number, templateId: number) {
    return this.getFashion(type)?.huaxingList.get(templateId)
  }

  /** 0 for an outfit that the player does not own. */
  getStar(type: number, templateId: number) {
    return this.getFashionInfo(type, templateId)?.star ?? 0
  }

  clearData() {
    for (const info of this.list.values()) info.dispose()
    this.list.clear()
    this.isFirstUpdate = true
    this.tuJianAwardRecord = []
    this.huanZhuangAwardRecord = []
  }

  private wearOutfit(type: number, templateId: number) {
    this.getFashion(type)?.setCurrentHuaxing(templateId)
    const companionType = findCompanionType(type)
    if (companionType) gameData.advanceItemList.setUseStar(companionType, 0)
  }

  private wearShape(companionType: number, star: number) {
    gameData.advanceItemList.setUseStar(companionType, star)
    const skinType = findSkinType(companionType)
    if (skinType) this.getFashion(skinType)?.setCurrentHuaxing(0)
  }

  private getOrAddFashion(type: number) {
    const info = this.list.get(type) ?? new FashionItemInfo(type)
    this.list.set(type, info)
    return info
  }
}
