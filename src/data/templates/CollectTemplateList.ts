import type { ByteArray } from '../../net/ByteArray'
import { bool, i8, i16, i32, mapped, scaled, str, wireRecord } from '../../net/wire'
import { pointList } from '../compactTexts'
import { pickOne } from '../pickOne'
import { TemplateList } from './TemplateList'

/** A size for which 0 stands for the default. */
const sizeWithDefault = (defaultSize: number) =>
  mapped(
    i16,
    stored => stored || defaultSize,
    size => size,
  )

/** A collect point: something on a map that players can gather, dig up or open. */
export class CollectTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  width: sizeWithDefault(80),
  height: sizeWithDefault(100),
  offsetX: i16, // unused
  offsetY: i16, // unused
  scale: scaled(i16, 100), // unused
  /** How long gathering takes, and how long the collect point then takes to grow back. In milliseconds. */
  collectTime: i32,
  resetTime: i32,
  /** The id of the effect that shows the collect point. Without one it is invisible. */
  picPath: str,
  /** 0 stands for the map on which the player is. */
  mapId: i32,
  places: pointList,
  /** Whether the character automatically goes on to the next collect point of this kind. */
  canAFK: bool,
  quality: i8, // unused
  minLevel: i16,
  maxLevel: i16,
  /** The text on the progress bar. */
  barDescript: str,
}) {
  /** The place to which the player is led. Chosen at random from `places`, so that players spread out. */
  pos?: { x: number; y: number }

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.pos = pickOne(this.places)
    return this
  }
}

export class CollectTemplateList extends TemplateList {
  readonly list = new Map<number, CollectTemplateInfo>()

  override parseItem() {
    const info = new CollectTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getCollect(id: number) {
    return this.list.get(id)
  }
}
