import { afterEach, expect, test } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { ModuleIds } from '../../src/data/ModuleIds'
import type { Sprite } from '../../src/engine/Sprite'
import type { SceneModule } from '../../src/scene/SceneModule'
import { Game } from '../support/Game'

let game: Game
afterEach(() => game.close())

test('a press on the world map takes the player to another map, and closes the world map', async () => {
  game = await Game.start()
  await game.enter()
  const isMapShown = () => gameData.currentMapId > 0 && facade.panelQuote.getLoadingPercent() === 0
  await game.until('the city', isMapShown)
  const scene = facade.moduleManager.getModule(ModuleIds.sceneModule) as SceneModule
  scene.scenePanelController.showWorldMapPanel()
  await game.press('mapBtn2')
  await game.until('the valley', () => gameData.currentMapId === maps.valley.id && isMapShown())
  expect(game.find('mapBg'), 'the world map closes').toBeNull()
  const pieces = facade.layerManager.mapLayer.children as Sprite[]
  expect(pieces.length).toBeGreaterThan(3)
  for (const piece of pieces) expect(piece.getSpriteFrame()?.name).toContain(`map/${maps.valley.id}/`)
})
