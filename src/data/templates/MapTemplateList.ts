import type { Point, Rect } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { bool, i16, i32, mapped, str, wireRecord } from '../../net/wire'
import { itemList, pointList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

const MIN_LEVEL = 1
const MAX_LEVEL = 2
const RECTANGLE = 1

/** Areas of another kind or form are left out. */
const areaList = mapped(
  itemList,
  areas =>
    areas
      .filter(area => area.length === 5 && area[0] === RECTANGLE)
      .map(([, x, y, width, height]): Rect => ({ x: x!, y: y!, width: width!, height: height! })),
  rects => rects.map(({ x, y, width, height }) => [RECTANGLE, x, y, width, height]),
)

/** A place of the world: its pictures, its rules and its safe ground. */
export class MapTemplateInfo extends wireRecord({
  mapId: i32,
  mapPath: str,
  mapDataPath: str,
  name: str,
  music: i16,
  /** Kind and value. */
  requirements: itemList,
  isOpen: bool,
  /** The way that automatic fighting walks. */
  afkPath: pointList,
  triggerInfos: triggerList,
  safeAreas: areaList,
}) {
  get minLevel() {
    return this.getRequirement(MIN_LEVEL)
  }

  get maxLevel() {
    return this.getRequirement(MAX_LEVEL)
  }

  /** The edge of an area is not safe. */
  isInSafeArea(p: Point) {
    return this.safeAreas.some(
      ({ x, y, width, height }) => p.x > x && p.x < x + width && p.y > y && p.y < y + height,
    )
  }

  private getRequirement(kind: number) {
    return this.requirements.find(requirement => requirement[0] === kind)?.[1] ?? 0
  }
}

/** The places of the world, and what is allowed in them. */
export class MapTemplateList extends TemplateList {
  readonly CITY_ID = 1001
  private _mapList = new Map<number, MapTemplateInfo>()

  override init(data: ByteArray) {
    super.init(data)
    this._mapList = new Map()
  }

  override parseItem() {
    const info = new MapTemplateInfo().readFrom(this._data)
    this._mapList.set(info.mapId, info)
  }

  getMap(mapId: number) {
    return this._mapList.get(mapId)
  }

  canAFK(_mapId: number) {
    return true
  }

  canToCopy(_mapId: number) {
    return true
  }

  canPvp(mapId: number) {
    return mapId !== this.CITY_ID
  }

  isShowCityBtn(mapId: number) {
    return mapId !== this.CITY_ID
  }
}
