import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SceneObjectInfo } from './SceneObjectInfo'

/** The objects of one kind on the map, by their ids. */
export class SceneObjectTable<T extends SceneObjectInfo> extends Map<number, T> {
  /** Of equally near ones the one with the lowest id, whatever order they came in. */
  getNearly(point: Readonly<Point>, fits?: (object: T) => boolean) {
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

  /** Those outside of a block of regions, whose edges belong to it. */
  findOutBrost(startX: number, endX: number, startY: number, endY: number) {
    const { BROAD_WIDTH, BROAD_HEIGHT } = gameData
    return [...this.values()].filter(object => {
      const { x, y } = object.getPos()
      const column = Math.floor(x / BROAD_WIDTH)
      const row = Math.floor(y / BROAD_HEIGHT)
      return column < startX || column > endX || row < startY || row > endY
    })
  }

  /** Tells nobody but those who listen to the objects themselves. */
  disposeAll() {
    const objects = [...this.values()]
    this.clear()
    for (const object of objects) object.dispose()
  }
}
