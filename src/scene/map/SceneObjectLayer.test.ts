import { beforeEach, expect, test, vi } from 'vitest'
import { makeScene } from '../../../tests/support/makeScene'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import { Node } from '../../engine/Node'
import { MonsterInfo } from '../models/MonsterInfo'
import type { SceneModule } from '../SceneModule'
import { SceneObjectLayer } from './SceneObjectLayer'

let scene: SceneModule
let layer: SceneObjectLayer
let container: Node

beforeEach(() => {
  scene = makeScene().scene
  container = new Node()
  layer = new SceneObjectLayer(container)
})

class View extends Node {
  readonly info = new MonsterInfo(scene)
  isOnMap = true
  reactsToTaps = true
  readonly doMouseClick = vi.fn()

  constructor(id: number, x: number, y: number) {
    super()
    this.setContentSize(80, 100)
    this.info.setObjId(id)
    this.info.setPos({ x, y })
    layer.addSceneObj(this)
  }

  override isShown() {
    return this.isOnMap
  }

  getRoleInfo() {
    return this.info
  }

  responseMouse() {
    return this.reactsToTaps
  }

  setZIndex(value: number) {
    this.zOrder = value
  }

  moveTo(x: number, y: number) {
    this.info.setPos({ x, y })
    layer.moveSceneObj(this)
  }
}

const sort = () => {
  for (let i = 0; i < 5; i++) layer.update()
}

test('a view is positioned once per frame, at its last position', () => {
  const view = new View(1, 10, 10)
  const place = vi.spyOn(view, 'setPosition')
  for (const x of [20.2, 30.2, 40.2]) view.moveTo(x, 50.7)
  engine.step()
  engine.step()
  expect(place.mock.calls).toEqual([[41, -51]])
})

test('objects lower on the map are drawn in front, at the same height those with the higher id', () => {
  const views = [new View(7, 0, 300), new View(9, 0, 200), new View(8, 0, 200), new View(1, 0, 250)]
  for (let i = 0; i < 4; i++) layer.update()
  expect(container.children, 'not before the fifth frame').toEqual(views)
  layer.update()
  expect(container.children.map(view => (view as View).info.getObjId())).toEqual([8, 9, 1, 7])
  expect(container.children.map(view => view.zOrder)).toEqual([0, 5, 10, 15])
})

test('a hidden view is not in the layer, and is sorted in when it is shown again', () => {
  const far = new View(1, 0, 100)
  const near = new View(2, 0, 200)
  near.isOnMap = false
  layer.removeSceneObj(near)
  near.moveTo(0, 50)
  expect(container.children).toEqual([far])
  near.isOnMap = true
  layer.addSceneObj(near)
  sort()
  expect(container.children).toEqual([near, far])
})

test.each<[string, (corpse: View) => void]>([
  ['is removed', corpse => layer.removeSceneObj(corpse)],
  ['is moved', corpse => corpse.moveTo(30, 40)],
])('a corpse that %s does not move the new object with the same id', (_how, move) => {
  const corpse = new View(1, 0, 0)
  const follower = new View(1, 60, 70)
  move(corpse)
  engine.step()
  expect([follower.x, follower.y]).toEqual([60, -70])
})

test.each<[string, string, Point, number | undefined]>([
  ['on two overlapping objects', 'the front one', { x: 120, y: 190 }, 2],
  ['on the left edge of the front object', 'that object', { x: 80, y: 150 }, 2],
  ['on the feet of the front object', 'that object', { x: 120, y: 200 }, 2],
  ['above the front object', 'the object behind it', { x: 120, y: 99 }, 1],
  ['on an object that ignores taps', 'nothing', { x: 400, y: 290 }, undefined],
  ['beside all objects', 'nothing', { x: 161, y: 150 }, undefined],
])('a tap %s finds %s', (_where, _what, point, id) => {
  new View(1, 100, 160)
  new View(2, 120, 200)
  new View(3, 400, 300).reactsToTaps = false
  sort()
  expect(layer.hitTest(point)?.getRoleInfo().getObjId()).toBe(id)
})
