import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, mapped, record, scaled, str, wireRecord } from '../../net/wire'
import { itemList, textGroupList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A seed of one kind and quality. */
export class SeedTemplateQualityInfo extends wireRecord({
  id: i32,
  /** The price in diamonds for each plot. 0 or less is free. */
  price: i32,
  quality: i8,
  /**
   * The stages of growth. Each has the second after sowing at which it begins, and the id of the effect that shows it.
   */
  style: itemList,
  /** Seconds from sowing to the harvest. */
  ripeTime: i32,
  activeLevel: i16, // unused
  scale: scaled(i16, 100),
  /** The main crop (its name and the amount for each plot), then the side crop. */
  awardList: textGroupList,
}) {
  /** The kind of seed, of which this is one quality. */
  target!: SeedTemplateInfo
}

const seedsByQuality = mapped(
  list(i16, record(SeedTemplateQualityInfo)),
  infos => new Map(infos.sort((a, b) => a.quality - b.quality).map(info => [info.quality, info])),
  qualities => [...qualities.values()],
)

/** A kind of seed. */
export class SeedTemplateInfo extends wireRecord({
  type: i8,
  /** The seconds of growth on one plot that a diamond skips. */
  accPrice: i32,
  /** Seconds from watering until the plot is dry. */
  waterTime: i32,
  waterRedueTime: i32, // seconds by which watering shortens the growth; only read by the server
  name: str,
  qualityList: seedsByQuality,
}) {
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    for (const info of this.qualityList.values()) info.target = this
    return this
  }
}

/** The seeds of the home garden. */
export class SeedTemplateList extends TemplateList {
  /** By type, in ascending order. */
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
