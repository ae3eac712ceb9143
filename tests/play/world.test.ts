import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, gates, maps, npcs } from '../../sandbox/content/ids'
import { cityPlaces, valleyPlaces } from '../../sandbox/content/places'
import { updateAndSendStrength } from '../../sandbox/server/growth'
import type { ActivePlayer } from '../../sandbox/server/Player'
import { unlockCompanion } from '../../sandbox/server/strength'
import { moveToZone } from '../../sandbox/server/world/moveToZone'
import { facade, gameData } from '../../src/core/roots'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'

/** In frames. */
const MINUTE = 3600

let game: Game
let traveller: Traveller
/** The player on the server. */
let player: ActivePlayer

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  game = await Game.start()
  player = await game.enter()
  traveller = new Traveller(game)
})

afterEach(() => game.close())

/** The level from which players may ride. */
const RIDER_LEVEL = 5

const arrive = (map: keyof typeof maps) =>
  game.until(
    maps[map].name,
    () => gameData.currentMapId === maps[map].id && facade.panelQuote.getLoadingPercent() === 0,
  )

const getLevel = () => gameData.selfPlayerInfo!.level
const isDead = () => traveller.self.stateInfo.getIsDead()

test('a new player can walk, fight, enter a copy, die, revive and ride home', async () => {
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.bambooGrove)
  const { exp } = gameData.selfPlayerInfo!
  for (let i = 0; i < 3; i++) await traveller.killMonster(await traveller.findMonster())
  await game.until('the experience', () => gameData.selfPlayerInfo!.exp > exp + 40)
  const { drops } = player.hero!.zone!
  await game.until('the loot in the bag', () => drops.size === 0)

  facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
  await arrive('cave')
  while (getLevel() < RIDER_LEVEL) {
    await game.until('the level for mounts', () => getLevel() >= RIDER_LEVEL || isDead(), 2 * MINUTE)
    if (isDead()) await traveller.revive()
  }
  await arrive('valley')

  await traveller.walkTo(valleyPlaces.foxWood)
  await game.until('the death of the player', isDead, 2 * MINUTE)
  await traveller.revive()

  unlockCompanion(player.role, CommonStaticType.style_Horse)
  updateAndSendStrength(player)
  await traveller.mount()
  await traveller.walkTo(valleyPlaces.gateToCity)
  await arrive('city')
  expect(traveller.self.figureInfo.characterInfo.getIsHorse()).toBe(true)
  // A player who comes through a gate arrives beside it, and not in the middle of the city.
  const distanceToGate = facade.stringUtils.getDistance(traveller.self.getPos(), cityPlaces.gateToValley)
  expect(distanceToGate).toBeLessThan(200)
})

test('a revived player sees the NPCs around him at once, and can fight at once', async () => {
  const { hero } = player
  moveToZone(hero!, game.world.zones.get(maps.valley.id), valleyPlaces.quarry)
  await arrive('valley')
  const { scene } = traveller
  const { sceneNpcList, sceneGateList } = scene.sceneInfo
  const areShown = () => [
    scene.sceneNpcController.getView(sceneNpcList.getNpcs().get(npcs.hunter.id)!)?.isShown(),
    scene.sceneGateController.getView(sceneGateList.gateList.get(gates.valleyToCity)!)?.isShown(),
  ]
  expect(areShown(), 'the hunter and the gate, far away').toEqual([false, false])
  hero!.hurt(hero!.hp, hero!)
  hero!.broadcastState()
  await traveller.revive()
  await game.step(2)
  expect(areShown(), 'the hunter and the gate beside the revived player').toEqual([true, true])
  const zone = hero!.zone!
  const [neighbour] = zone.monsters.values()
  neighbour!.pos = zone.ground.nearestOpen({ x: hero!.pos.x + 350, y: hero!.pos.y })
  zone.showMonster(neighbour!)
  const monster = await game.until('its figure', () => {
    const found = scene.sceneInfo.sceneMonsterList.getMonster(neighbour!.id)
    return found && scene.getView(found) && found
  })
  await traveller.killMonster(monster)
})

test('the player can log in again when the server stops answering on the way to a map', async () => {
  traveller.scene.sceneMessageSender.sendFlyToMap(maps.valley.id)
  await game.until(maps.valley.name, () => gameData.currentMapId === maps.valley.id)
  const spy = vi.spyOn(game.world, 'receive').mockImplementation(() => {})
  await game.until(
    'the question about the connection',
    () => game.texts().includes('服务器连接断开，请重新连接'),
    MINUTE,
  )
  spy.mockRestore()
  await game.pressText('确定')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.until('the return of the player', () => traveller.scene.sceneInfo.scenePlayerList.selfPlayer)
  await arrive('city')
  await traveller.walkTo(cityPlaces.gateToValley)
  await arrive('valley')
})
