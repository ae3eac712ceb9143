import { beforeEach, expect, test } from 'vitest'
import { maps } from '../../../sandbox/content/ids'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { Label } from '../../engine/Label'
import { FigurePlayerInfo } from '../../features/player/FigurePlayerInfo'
import { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import type { SceneModule } from '../SceneModule'

const PEDESTAL = { x: 1841, y: -1493 + 38 }

let scene: SceneModule

beforeEach(() => {
  scene = openWorld().scene
  gameData.currentMapId = maps.city.id
  const figureInfo = new FigurePlayerInfo()
  Object.assign(figureInfo, { userId: 55, nick: '独孤' })
  scene.sceneInfo.scenePlayerList.setChenZhuPlayer(new ScenePlayerInfo(figureInfo, scene))
})

const statue = () => scene.scenePlayerController.chenZhuPlayer
const pedestals = () =>
  facade.layerManager.mapEffContainer.children.filter(({ x, y }) => x === PEDESTAL.x && y === PEDESTAL.y)

/** Enters a map, which may be the same one again. */
const enter = (map: keyof typeof maps) => {
  gameData.preMapId = gameData.currentMapId
  gameData.currentMapId = maps[map].id
  scene.intoMap(0, 0)
}

test('the statue of the king speaks every fifteen seconds, for three seconds', () => {
  const says = () =>
    statue()!.children.flatMap(node => (node instanceof Label && node.text !== '独孤' ? node.text : []))
  runFrames(899)
  expect(says()).toEqual([])
  runFrames(1)
  expect(says()).toEqual([expect.stringMatching(/.{8,}/)])
  runFrames(179)
  expect(says().length).toBe(1)
  runFrames(1)
  expect(says()).toEqual([])
})

test('the statue of the king stands only in the city, and is gone after a logout', () => {
  const king = statue()
  expect(pedestals().length).toBe(1)
  enter('city')
  expect(statue()).toBe(king)
  enter('valley')
  expect([statue(), pedestals()]).toEqual([null, []])
  enter('city')
  scene.scenePlayerController.createChenZhu()
  expect(pedestals().length).toBe(1)
  facade.dispatcher.tell(EventNames.common_clearAllData)
  scene.scenePlayerController.createChenZhu()
  expect([statue(), pedestals()]).toEqual([null, []])
})
