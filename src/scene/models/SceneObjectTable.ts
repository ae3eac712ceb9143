import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SceneObjectInfo } from './SceneObjectInfo'

/** The objects of one kind on the map, by their ids. */
export class SceneObjectTable<T extends SceneObjectInfo> extends Map<number, T> {
  /** If several objects are equally near, returns the one with the lowest id. */
  getNearest(point: Readonly<Point>, fits?: (object: T) => boolean) {
    let nearest: T | null = null
    let nearestDistance = Number.POSITIVE_INFINITY
    for (const object of this.values()) {
      const distance = facade.stringUtils.getDistance(object.getPos(), point)
      if (distance > nearestDistance) continue
      if (distance === nearestDistance && object.getObjId() > nearest!.getObjId()) continue
      if (fits && !fits(object)) continue
      nearest = object
      nearestDistance = distance
    }
    return nearest
  }

  /** The objects outside a block of map regions. `endX` and `endY` still belong to the block. */
  findOutsideRegions(startX: number, endX: number, startY: number, endY: number) {
    const { BROAD_WIDTH, BROAD_HEIGHT } = gameData
    return [...this.values()].filter(object => {
      const { x, y } = object.getPos()
      const column = Math.floor(x / BROAD_WIDTH)
      const row = Math.floor(y / BROAD_HEIGHT)
      return column < startX || column > endX || row < startY || row > endY
    })
  }

  /** Empties the table. Each object sends `playerInfo_dispose`, but the list sends no event for its removal. */
  disposeAll() {
    const objects = [...this.values()]
    this.clear()
    for (const object of objects) object.dispose()
  }
}
