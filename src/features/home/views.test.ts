import { expect, test, vi } from 'vitest'
import { Wayfarer } from '../../../sandbox/server/world/Wayfarer'
import { countAlive, listNew } from '../../../tests/support/countAlive'
import { Game } from '../../../tests/support/Game'
import { GardenHand } from '../../../tests/support/GardenHand'
import { facade } from '../../core/roots'
import { ModuleIds } from '../../data/ModuleIds'
import type { HomeModule } from './HomeModule'

const GANODERMA = 101
const RIPE = 180

test('opened and closed fifty times over twenty grown lands, all views leave nothing behind', async () => {
  // Nobody comes or goes on the map while things are counted.
  vi.spyOn(Wayfarer.prototype, 'comeHome').mockImplementation(() => {})
  const game = await Game.start()
  const hand = await GardenHand.meet(game, garden => {
    garden.experience = 20_000
    garden.strokes = 20
  })
  await hand.sow(GANODERMA)
  await hand.pass(RIPE)
  await hand.open()
  await game.step(60)
  expect(hand.listCrops()).toHaveLength(20)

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
  const before = countAlive()
  for (let i = 0; i < 50; i++) await visit()
  expect(listNew(before)).toEqual([])
  const slots = Object.entries(home).filter(([name]) => /View|Panel/.test(name))
  expect([slots.length, slots.filter(([, view]) => view)]).toEqual([7, []])
  await game.close()
})
