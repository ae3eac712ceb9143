import type { ByteArray } from '../../net/ByteArray'
import { bool, i8, i16, i32, mapped, scaled, str, wireRecord } from '../../net/wire'
import { pointList } from '../compactTexts'
import { pickOne } from '../pickOne'
import { TemplateList } from './TemplateList'

const sizeOr = (usual: number) =>
  mapped(
    i16,
    stored => stored || usual,
    size => size,
  )

/** Something on a map that a player can gather, dig up or open. */
export class CollectTemplateInfo extends wireRecord({
  id: i32,
  name: str,
  width: sizeOr(80),
  height: sizeOr(100),
  offsetX: i16,
  offsetY: i16,
  scale: scaled(i16, 100),
  /** Milliseconds, like the reset time. */
  collectTime: i32,
  resetTime: i32,
  /** The number of the effect that it looks like; without one there is nothing to see. */
  picPath: str,
  /** 0 is whatever map the player is on. */
  mapId: i32,
  places: pointList,
  canAFK: bool,
  quality: i8,
  minLevel: i16,
  maxLevel: i16,
  barDescript: str,
}) {
  /** Where players are sent: one of the places, so that they spread. */
  pos?: { x: number; y: number }

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.pos = pickOne(this.places)
    return this
  }
}

/** The collect points. */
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
