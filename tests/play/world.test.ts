import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import type { Player } from '../../sandbox/server/Player'
import { facade, gameData } from '../../src/core/roots'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

const MINUTE = 3600

let game: Game
let traveller: Traveller
/** As the server sees him. */
let player: Player

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  game = await Game.start()
  player = await game.enter()
  traveller = new Traveller(game)
})

afterEach(() => game.close())

const arrive = (map: keyof typeof maps) =>
  game.until(
    maps[map].name,
    () => gameData.currentMapId === maps[map].id && facade.panelQuote.getLoadingPercent() === 0,
  )

const level = () => gameData.selfPlayerInfo!.level

test('a day in the world: through the gate, three monsters, a cave, a death, and home on a deer', async () => {
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.bambooGrove)
  const { exp } = gameData.selfPlayerInfo!
  for (let i = 0; i < 3; i++) await traveller.slay(await traveller.findMonster())
  await game.until('the experience', () => gameData.selfPlayerInfo!.exp > exp + 40)
  const { drops } = player.hero!.zone!
  await game.until('the spoils in the bag', () => drops.size === 0)

  facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
  await arrive('cave')
  await game.until('the level of riders', () => level() >= 5, 2 * MINUTE)
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.quarry)
  const { stateInfo } = traveller.self
  await game.until('his end', () => stateInfo.getIsDead(), 2 * MINUTE)
  await game.until('the way back', () => game.texts().includes('安全复活'))
  await game.press('btn1')
  await game.until('his new life', () => !stateInfo.getIsDead())

  await traveller.mount()
  await traveller.walkTo(valleyPlaces.gateToCity)
  await arrive('city')
  expect(traveller.self.figureInfo.characterInfo.getIsHorse()).toBe(true)
})

test('a server that falls silent on the way to a map is left, and the player logs in again', async () => {
  traveller.scene.sceneMessageSender.sendFlyToMap(maps.valley.id)
  await game.until(maps.valley.name, () => gameData.currentMapId === maps.valley.id)
  const silence = vi.spyOn(game.world, 'receive').mockImplementation(() => {})
  await game.until('the loss', () => game.texts().includes('服务器连接断开，请重新连接'), MINUTE)
  silence.mockRestore()
  await game.pressText('确定')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.until('his return', () => traveller.scene.sceneInfo.scenePlayerList.selfPlayer)
  await arrive('city')
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')
})
