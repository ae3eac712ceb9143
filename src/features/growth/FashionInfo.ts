import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, record, struct, u8, wireRecord } from '../../net/wire'
import { FashionItemInfo, OwnedFashion } from './FashionItemInfo'

/** A fashion type with a template id, or an advance type with the star of its stage's shape; 0 is none. */
export const usedShape = { type: i16, id: i32 }

export class FashionTypeRecord extends wireRecord({
  type: i16,
  usedShapes: list(i8, struct(usedShape)),
  fashions: list(u8, record(OwnedFashion)),
}) {}

export class FashionListRecord extends wireRecord({ types: list(u8, record(FashionTypeRecord)) }) {}

export class FashionRecord extends wireRecord({ type: i16, fashion: record(OwnedFashion) }) {}

/** The claimed awards of the atlas and of the collected looks, by the counts that they ask for. */
export class CollectionAwards extends wireRecord({
  tuJianAwardRecord: list(i8, i16),
  huanZhuangAwardRecord: list(i8, i16),
}) {}

/** The looks that the player owns and wears. A fashion and the shape of a stage exclude each other. */
export class FashionInfo extends EventDispatcher {
  /** By fashion type. */
  readonly list = new Map<number, FashionItemInfo>()
  /** The first list after a login has not come yet; until then nothing is news. */
  isFirstUpdate = true
  tuJianAwardRecord: readonly number[] = []
  huanZhuangAwardRecord: readonly number[] = []

  init(bytes: ByteArray) {
    for (const { type, usedShapes, fashions } of new FashionListRecord().readFrom(bytes).types) {
      const info = this.takeFashion(type)
      for (const used of usedShapes) this.setHuaXing(used.type, used.id)
      info.setFashions(fashions)
    }
    this.isFirstUpdate = false
  }

  updateInfo(bytes: ByteArray) {
    const { type, fashion } = new FashionRecord().readFrom(bytes)
    this.takeFashion(type).updateInfo(fashion)
  }

  /** The types of both lists belong together in pairs; clothes have no advance type. */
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

  /** One that the player owns. */
  getFashionInfo(type: number, templateId: number) {
    return this.getFashion(type)?.huaxingList.get(templateId)
  }

  /** 0 for one that the player does not own. */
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

  private takeFashion(type: number) {
    const info = this.list.get(type) ?? new FashionItemInfo(type)
    this.list.set(type, info)
    return info
  }
}
