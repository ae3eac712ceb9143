import { beforeEach, expect, test } from 'vitest'
import { gates, maps, monsters } from '../../../sandbox/content/ids'
import { playFrames } from '../../../tests/support/FakeFiles'
import { openWorld } from '../../../tests/support/openWorld'
import { facade, gameData } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'

const WOLF = monsters.greyWolf.id
const EFFECT = 106

let world: ReturnType<typeof openWorld>

beforeEach(() => {
  world = openWorld()
})

/** The positions of all sprites in a layer that objects share. */
const places = (layer: Node) =>
  layer.children.filter(node => node instanceof Sprite).map(({ x, y }) => [x, y])

test('shadow and selection ring move, hide and disappear with their monster', () => {
  const { shadowContainer, mapEffContainer } = facade.layerManager
  const wolf = world.addMonster(5, WOLF, 400)
  const view = world.scene.getView(wolf)!
  const under = () => [places(shadowContainer), places(mapEffContainer)]
  expect(under()).toEqual([[[400, -20]], []])
  world.sceneInfo.setCurrentSelectObjInfo(wolf)
  wolf.setPos({ x: 430, y: 30 })
  expect(under()).toEqual([[[430, -30]], [[430, -30]]])
  view.setShown(false)
  expect(under()).toEqual([[], []])
  view.setShown(true)
  expect(under()).toEqual([[[430, -30]], [[430, -30]]])
  world.sceneInfo.sceneMonsterList.removeMonster(5)
  expect(under()).toEqual([[], []])
})

test('the shadow of an enlarged monster is enlarged, too', () => {
  world.addMonster(5, monsters.foxQueen.id, 400)
  const [shadow] = facade.layerManager.shadowContainer.children.filter(node => node instanceof Sprite)
  expect(shadow!.scaleX).toBeGreaterThan(1)
})

test('the effect of a monster without a figure moves, hides and disappears with it', async () => {
  const { monsterTemplateList, effectTemplateList } = gameData.allTemplates
  Object.assign(monsterTemplateList.getMonster(WOLF)!, { operateType: 2, figureId: EFFECT })
  Object.assign(effectTemplateList.getEffect(EFFECT)!, { time: 999999999, xoffset: 0, yoffset: 0 })
  const { characterContainer } = facade.layerManager
  const wolf = world.addMonster(5, WOLF, 400)
  const view = world.scene.getView(wolf)!
  await playFrames(8)
  expect(places(characterContainer)).toEqual([[400, -20]])
  wolf.setPos({ x: 430, y: 30 })
  view.setZIndex(15)
  expect(characterContainer.children).toMatchObject([{ x: 430, y: -30, zOrder: 15 }])
  view.setShown(false)
  expect(places(characterContainer)).toEqual([])
  view.setShown(true)
  expect(places(characterContainer)).toEqual([[430, -30]])
  world.sceneInfo.sceneMonsterList.removeMonster(5)
  expect(places(characterContainer)).toEqual([])
})

test('a hidden gate works, but has no view', () => {
  const { sceneGateList } = world.sceneInfo
  const template = gameData.allTemplates.gateTemplateList.getGate(gates.cityToValley)!
  const views = [false, true].map(isHide => {
    sceneGateList.addGate(Object.assign(Object.create(template), { isHide }))
    return world.scene.sceneGateController.getView(sceneGateList.gateList.get(template.id)!)
  })
  expect(views).toEqual([expect.anything(), undefined])
  expect(sceneGateList.getNearlyGate(template.pos)?.getName()).toBe(maps.valley.name)
})
