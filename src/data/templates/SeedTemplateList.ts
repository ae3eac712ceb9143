import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, mapped, record, scaled, str, wireRecord } from '../../net/wire'
import { itemList, textGroupList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A seed as it is sown: one quality of its kind. */
export class SeedTemplateQualityInfo extends wireRecord({
  id: i32,
  /** Diamonds for each land; nothing above 0 is free. */
  price: i32,
  quality: i8,
  /** The stages of growth: the second after sowing at which one begins, then its effect id. */
  style: itemList,
  ripeTime: i32,
  activeLevel: i16,
  scale: scaled(i16, 100),
  /** The main crop as name and count for each land, then the side crop. */
  awardList: textGroupList,
}) {
  /** Its kind. */
  target!: SeedTemplateInfo
}

const byQuality = mapped(
  list(i16, record(SeedTemplateQualityInfo)),
  infos => new Map(infos.sort((a, b) => a.quality - b.quality).map(info => [info.quality, info])),
  qualities => [...qualities.values()],
)

/** A kind of seed. */
export class SeedTemplateInfo extends wireRecord({
  type: i8,
  /** Seconds of growth that a diamond buys for each land. */
  accPrice: i32,
  /** Seconds after a watering until the land is dry. */
  waterTime: i32,
  waterRedueTime: i32,
  name: str,
  qualityList: byQuality,
}) {
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    for (const info of this.qualityList.values()) info.target = this
    return this
  }
}

/** The seeds of the home garden. */
export class SeedTemplateList extends TemplateList {
  /** By type, in rising order, as the chooser lists them. */
  seedList = new Map<number, SeedTemplateInfo>()
  readonly seedListById = new Map<number, SeedTemplateQualityInfo>()

  override parseItem() {
    const seed = new SeedTemplateInfo().readFrom(this._data)
    this.seedList.set(seed.type, seed)
    for (const info of seed.qualityList.values()) this.seedListById.set(info.id, info)
  }

  override finishParse() {
    super.finishParse()
    this.seedList = new Map([...this.seedList].sort(([a], [b]) => a - b))
  }

  getInfoByType(type: number) {
    return this.seedList.get(type)
  }

  getInfoById(id: number) {
    return this.seedListById.get(id)
  }
}
