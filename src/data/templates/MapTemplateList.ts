import type { Point, Rect } from '../../engine/geometry'
import type { ByteArray } from '../../net/ByteArray'
import { bool, i16, i32, mapped, str, wireRecord } from '../../net/wire'
import { itemList, pointList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

const RequirementKind = { minLevel: 1, maxLevel: 2 } as const

/** The only shape of areas that the game supports. */
const RECTANGLE_SHAPE = 1

/** Rectangles. Areas of other shapes are ignored. */
const areaList = mapped(
  itemList,
  areas =>
    areas
      .filter(area => area.length === 5 && area[0] === RECTANGLE_SHAPE)
      .map(([, x, y, width, height]): Rect => ({ x: x!, y: y!, width: width!, height: height! })),
  rects => rects.map(({ x, y, width, height }) => [RECTANGLE_SHAPE, x, y, width, height]),
)

/** A map: its pictures, music, requirements and safe areas. */
export class MapTemplateInfo extends wireRecord({
  mapId: i32,
  /** The folder of the map's pictures. */
  mapPath: str,
  /** The file with the map's size and walk grid. */
  mapDataPath: str,
  name: str,
  music: i16,
  /** What a player needs to enter the map. Each entry has a `RequirementKind` and its value. */
  requirements: itemList,
  isOpen: bool, // unused
  /** The points between which the player walks during automatic fighting. */
  afkPath: pointList,
  triggerInfos: triggerList, // unused
  safeAreas: areaList,
}) {
  get minLevel() {
    return this.getRequirement(RequirementKind.minLevel)
  }

  get maxLevel() {
    return this.getRequirement(RequirementKind.maxLevel)
  }

  /** The border of a safe area is not safe. */
  isInSafeArea(p: Point) {
    return this.safeAreas.some(
      ({ x, y, width, height }) => p.x > x && p.x < x + width && p.y > y && p.y < y + height,
    )
  }

  private getRequirement(kind: number) {
    return this.requirements.find(requirement => requirement[0] === kind)?.[1] ?? 0
  }
}

/** The maps and their rules. */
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
