import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, record, struct, u8, wireRecord } from '../../net/wire'
import { FashionItemInfo, OwnedFashion } from './FashionItemInfo'

/**
 * What the player wears: either a fashion type and the template id of the fashion, or a companion type and the star of
 * the stage whose shape is worn. The id is 0 if nothing of that type is worn.
 */
export const usedShape = { type: i16, id: i32 }

export class FashionTypeRecord extends wireRecord({
  type: i16,
  usedShapes: list(i8, struct(usedShape)),
  fashions: list(u8, record(OwnedFashion)),
}) {}

export class FashionListRecord extends wireRecord({ types: list(u8, record(FashionTypeRecord)) }) {}

export class FashionRecord extends wireRecord({ type: i16, fashion: record(OwnedFashion) }) {}

/** The claimed awards of the atlas and of the outfit sets. Each is listed by the progress it required. */
export class CollectionAwards extends wireRecord({
  tuJianAwardRecord: list(i8, i16),
  huanZhuangAwardRecord: list(i8, i16),
}) {}

/** The fashions that the player owns and wears. A companion shows either a skin or the shape of one of its stages. */
export class FashionInfo extends EventDispatcher {
  /** By fashion type. */
  readonly list = new Map<number, FashionItemInfo>()
  /** True until the first list after a login has arrived; no events are fired before. */
  isFirstUpdate = true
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

  updateInfo(bytes: ByteArray) {
    const { type, fashion } = new FashionRecord().readFrom(bytes)
    this.getOrAddFashion(type).updateInfo(fashion)
  }

  /**
   * Puts on a skin and removes the shape it replaces, or the other way round. `fashionTypeList` and `advanceTypeList`
   * run in parallel: the skins of a companion have the same index as the companion. Clothes belong to no companion.
   */
  setHuaXing(type: number, id: number) {
    const { fashionTypeList, advanceTypeList, isFashion } = CommonStaticType
    const { advanceItemList } = gameData
    if (isFashion(type)) {
      this.getFashion(type)?.setCurrentHuaxing(id)
      const advanceType = advanceTypeList[fashionTypeList.indexOf(type)]
      if (advanceType) advanceItemList.setUseStar(advanceType, 0)
      return
    }
    advanceItemList.setUseStar(type, id)
    const fashionType = fashionTypeList[advanceTypeList.indexOf(type)]
    if (fashionType) this.getFashion(fashionType)?.setCurrentHuaxing(0)
  }

  doDispatch(type: number, templateId: number) {
    if (!this.isFirstUpdate) this.tell(EventNames.fashion_infoUpdate, [type, templateId])
  }

  doHuaXingDispatch(type: number, id: number) {
    if (!this.isFirstUpdate) this.tell(EventNames.fashion_hauxingUpdate, [type, id])
  }

  tuJianAwardRecordUpdate(bytes: ByteArray) {
    Object.assign(this, new CollectionAwards().readFrom(bytes))
    this.tell(EventNames.tuJian_awardUpdate)
  }

  getFashion(type: number) {
    return this.list.get(type)
  }

  /** Undefined for a fashion that the player does not own. */
  getFashionInfo(type: number, templateId: number) {
    return this.getFashion(type)?.huaxingList.get(templateId)
  }

  /** 0 for a fashion that the player does not own. */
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

  private getOrAddFashion(type: number) {
    const info = this.list.get(type) ?? new FashionItemInfo(type)
    this.list.set(type, info)
    return info
  }
}
