import { expect, test, vi } from 'vitest'
import { Bot } from '../../../sandbox/server/world/Bot'
import { countLiveObjects, listLeaks } from '../../../tests/support/countLiveObjects'
import { Game } from '../../../tests/support/Game'
import { GardenDriver } from '../../../tests/support/GardenDriver'
import { facade } from '../../core/roots'
import { ModuleIds } from '../../data/ModuleIds'
import type { HomeModule } from './HomeModule'

const GANODERMA = 101
const RIPE_SECONDS = 180

test('opening and closing all garden panels fifty times leaves no objects behind', async () => {
  // No bot enters or leaves the map while objects are counted.
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  const game = await Game.start()
  const driver = await GardenDriver.start(game, garden => {
    garden.experience = 20_000
    garden.strokes = 20
  })
  await driver.sow(GANODERMA)
  await driver.skipTime(RIPE_SECONDS)
  await driver.open()
  await game.step(60)
  expect(driver.listCrops()).toHaveLength(20)

  const home = facade.moduleManager.getModule(ModuleIds.home) as HomeModule
  const { homeController } = home
  const visit = async () => {
    homeController.showHomePanel()
    homeController.showHomeSeedView()
    homeController.showHomeLianDanView()
    homeController.showHomeJinjieView()
    homeController.showHomeDescView()
    homeController.showHomeHuntView()
    homeController.showHomeLianDanRewardView()
    await game.step(10)
    facade.layerManager.closeAllPanels()
    await game.step(2)
  }
  await visit()
  const before = countLiveObjects()
  for (let i = 0; i < 50; i++) await visit()
  expect(listLeaks(before)).toEqual([])
  const slots = Object.entries(home).filter(([name]) => /View|Panel/.test(name))
  expect([slots.length, slots.filter(([, view]) => view)]).toEqual([7, []])
  await game.close()
})
