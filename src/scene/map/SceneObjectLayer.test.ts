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
  answers = true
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
    return this.answers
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

test('a view is placed once a frame, where it moved last', () => {
  const view = new View(1, 10, 10)
  const place = vi.spyOn(view, 'setPosition')
  for (const x of [20.2, 30.2, 40.2]) view.moveTo(x, 50.7)
  engine.step()
  engine.step()
  expect(place.mock.calls).toEqual([[41, -51]])
})

test('what stands lower on the map is nearer, and of two at the same height the one with the higher id', () => {
  const views = [new View(7, 0, 300), new View(9, 0, 200), new View(8, 0, 200), new View(1, 0, 250)]
  for (let i = 0; i < 4; i++) layer.update()
  expect(container.children, 'not before the fifth frame').toEqual(views)
  layer.update()
  expect(container.children.map(view => (view as View).info.getObjId())).toEqual([8, 9, 1, 7])
  expect(container.children.map(view => view.zOrder)).toEqual([0, 5, 10, 15])
})

test('who is hidden costs nothing, and comes back in order', () => {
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
  ['goes', corpse => layer.removeSceneObj(corpse)],
  ['is thrown aside', corpse => corpse.moveTo(30, 40)],
])('a corpse that %s leaves the place of who has its id now alone', (_how, move) => {
  const corpse = new View(1, 0, 0)
  const follower = new View(1, 60, 70)
  move(corpse)
  engine.step()
  expect([follower.x, follower.y]).toEqual([60, -70])
})

test.each<[string, Point, number | undefined]>([
  ['on both', { x: 120, y: 190 }, 2],
  ['on the left edge of the nearer one', { x: 80, y: 150 }, 2],
  ['on its feet', { x: 120, y: 200 }, 2],
  ['above it', { x: 120, y: 99 }, 1],
  ['on somebody who does not answer', { x: 400, y: 290 }, undefined],
  ['beside all', { x: 161, y: 150 }, undefined],
])('a tap %s', (_name, point, id) => {
  new View(1, 100, 160)
  new View(2, 120, 200)
  new View(3, 400, 300).answers = false
  sort()
  expect(layer.hitTest(point)?.getRoleInfo().getObjId()).toBe(id)
})
