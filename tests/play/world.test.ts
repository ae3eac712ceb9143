import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, gates, maps, npcs } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { sendStrength } from '../../sandbox/server/growth'
import type { ActivePlayer } from '../../sandbox/server/Player'
import { unlockCompanion } from '../../sandbox/server/strength'
import { moveToZone } from '../../sandbox/server/world/moveToZone'
import { facade, gameData } from '../../src/core/roots'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

const MINUTE = 3600

let game: Game
let traveller: Traveller
/** The player as the server sees him. */
let player: ActivePlayer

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
const isDead = () => traveller.self.stateInfo.getIsDead()

async function revive() {
  await game.until('the way back', () => game.texts().includes('安全复活'))
  await game.press('btn1')
  await game.until('the revival', () => !isDead())
}

test('a new player can walk, fight, enter a copy, die, revive and ride home', async () => {
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.bambooGrove)
  const { exp } = gameData.selfPlayerInfo!
  for (let i = 0; i < 3; i++) await traveller.killMonster(await traveller.findMonster())
  await game.until('the experience', () => gameData.selfPlayerInfo!.exp > exp + 40)
  const { drops } = player.hero!.zone!
  await game.until('the spoils in the bag', () => drops.size === 0)

  facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
  await arrive('cave')
  while (level() < 5) {
    await game.until('the level of riders', () => level() >= 5 || isDead(), 2 * MINUTE)
    if (isDead()) await revive()
  }
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.foxWood)
  await game.until('his end', isDead, 2 * MINUTE)
  await revive()

  unlockCompanion(player.role, CommonStaticType.style_Horse)
  sendStrength(player)
  await traveller.mount()
  await traveller.walkTo(valleyPlaces.gateToCity)
  await arrive('city')
  expect(traveller.self.figureInfo.characterInfo.getIsHorse()).toBe(true)
  // He has arrived at the gate, not somewhere in the middle of the city.
  const way = facade.stringUtils.getDistance(traveller.self.getPos(), cityPlaces.gateToValley)
  expect(way).toBeLessThan(200)
})

test('a revived player sees the NPCs around him at once, and can fight at once', async () => {
  const { hero } = player
  moveToZone(hero!, game.world.zones.get(maps.valley.id), valleyPlaces.quarry)
  await arrive('valley')
  const { scene } = traveller
  const { sceneNpcList, sceneGateList } = scene.sceneInfo
  const isSeen = () => [
    scene.sceneNpcController.getView(sceneNpcList.getNpcs().get(npcs.hunter.id)!)?.isShown(),
    scene.sceneGateController.getView(sceneGateList.gateList.get(gates.valleyToCity)!)?.isShown(),
  ]
  expect(isSeen()).toEqual([false, false])
  hero!.hurt(hero!.hp, hero!)
  hero!.broadcastState()
  await revive()
  await game.step(2)
  expect(isSeen()).toEqual([true, true])
  const stranger = await game.until('a monster', () => [...hero!.zone!.monsters.values()][0])
  stranger.pos = hero!.zone!.ground.nearestOpen({ x: hero!.pos.x + 350, y: hero!.pos.y })
  hero!.zone!.showMonster(stranger)
  const monster = await game.until('its figure', () => {
    const found = scene.sceneInfo.sceneMonsterList.getMonster(stranger.id)
    return found && scene.getView(found) && found
  })
  await traveller.killMonster(monster)
})

test('the player can log in again when the server stops answering on the way to a map', async () => {
  traveller.scene.sceneMessageSender.sendFlyToMap(maps.valley.id)
  await game.until(maps.valley.name, () => gameData.currentMapId === maps.valley.id)
  const spy = vi.spyOn(game.world, 'receive').mockImplementation(() => {})
  await game.until('the loss', () => game.texts().includes('服务器连接断开，请重新连接'), MINUTE)
  spy.mockRestore()
  await game.pressText('确定')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.until('his return', () => traveller.scene.sceneInfo.scenePlayerList.selfPlayer)
  await arrive('city')
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')
})
