import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { maps } from '../../sandbox/content/ids'
import { valleyPlaces } from '../../sandbox/content/places'
import type { Player } from '../../sandbox/server/Player'
import type { Role } from '../../sandbox/server/Role'
import { isInSight } from '../../sandbox/server/world/space'
import { facade, gameData } from '../../src/core/roots'
import { engine } from '../../src/engine/engine'
import { SteadyClock } from '../../src/engine/SteadyClock'
import { Game } from '../support/Game'
import { LocalSocket } from '../support/LocalSocket'
import { Traveller } from '../support/Traveller'

const MINUTE = 60000
const HOUR = 60 * MINUTE

let game: Game
let role: Role
let traveller: Traveller
/** The player as the server sees him. */
let player: Player

/** Each test begins three minutes before the full hour, among monsters that attack the player. */
beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  game = await Game.start()
  game.clock.advanceTo(game.clock.now + HOUR - 3 * MINUTE)
  role = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  role.mapId = maps.valley.id
  role.pos = valleyPlaces.foxWood
  player = await game.enter(role.account)
  traveller = new Traveller(game)
})

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

const listSkillsOnCooldown = () =>
  [...gameData.skillItemList.skillList.values()].filter(skill => skill.isInCD()).map(({ id }) => id)

/** Starts the automatic fighting. It must use skills, and kill a monster within a few seconds. */
async function expectToFight() {
  const { monsters } = player.hero!.zone!
  // Bots hunt on this map, too.
  const hasSlainMonster = () =>
    [...monsters.values()].some(({ isDead, topAttacker }) => isDead && topAttacker === player.hero)
  const monster = await traveller.findMonster()
  const skill = vi.spyOn(gameData.skillItemList, 'moveAFKSkillToBack')
  traveller.scene.attackTester.startAFK()
  await game.until(`the end of ${monster.getName()}`, hasSlainMonster, 300)
  expect(skill).toHaveBeenCalled()
}

describe('a page that sleeps over the full hour', () => {
  /** Pauses the page: it runs no frames, but the world goes on and its messages arrive. */
  async function sleep(time: number) {
    game.scene.jsc.pause()
    for (const end = game.clock.now + time; game.clock.now < end; ) {
      game.clock.advanceTo(game.clock.now + 100)
      await new Promise(setImmediate)
    }
    game.scene.jsc.resume()
  }

  /** Holds back all messages, since some phones stop the whole page. Returns a function that delivers them. */
  function holdMessages() {
    const { prototype } = LocalSocket as unknown as { prototype: { sendToClient(bytes: Uint8Array): void } }
    const { sendToClient } = prototype
    const heldMessages: (() => void)[] = []
    const spy = vi.spyOn(prototype, 'sendToClient').mockImplementation(function (this: unknown, bytes) {
      const copy = bytes.slice()
      heldMessages.push(() => sendToClient.call(this as LocalSocket & typeof prototype, copy))
    })
    return () => {
      spy.mockRestore()
      for (const deliverOne of heldMessages) deliverOne()
    }
  }

  /** The longest distance between a living monster on the screen and its true place, or the path that it is walking. */
  function findGreatestError() {
    const { getDistance } = facade.stringUtils
    const { monsterList } = traveller.scene.sceneInfo.sceneMonsterList
    const { hero } = player
    const errors = [...hero!.zone!.monsters.values()].map(({ id, pos, path, isDead }) => {
      const seen = monsterList.get(id)?.getPos()
      // The server does not report monsters that are farther away.
      return seen && !isDead && isInSight(pos, hero!.pos)
        ? Math.min(...[pos, ...path].map(place => getDistance(seen, place)))
        : 0
    })
    return Math.max(...errors)
  }

  test.each([
    ['while it sleeps', () => () => {}],
    ['only when it wakes up', holdMessages],
  ])('shows the present state and lets the player fight, if messages arrive %s', async (_how, prepare) => {
    const hpChanges = vi.spyOn(player.hero!, 'hp', 'set')
    const deliverAll = prepare()
    await sleep(5 * MINUTE)
    expect(hpChanges.mock.calls.length).toBeGreaterThan(100)
    deliverAll()
    await game.step()
    expect(facade.layerManager.sceneBloodNode.children.length).toBeLessThan(20)
    await game.step(10)
    expect(findGreatestError()).toBeLessThan(80)
    expect(traveller.self.getHp()).toBe(player.hero!.hp)
    expect(listSkillsOnCooldown()).toEqual([])
    expect(Math.abs(gameData.serverTime.getSystemTime() - game.clock.now)).toBeLessThan(1000)
    await expectToFight()
  })

  test('and over midnight shows no icons of events that ended meanwhile', async () => {
    const { calendar } = game.world
    const skipTo = (hour: number) => calendar.skipTo(evening + hour * 3600)
    const evening = calendar.midnight()
    // The clock of the device includes the skipped time.
    engine.now = () => game.clock.now
    skipTo(21.9)
    await game.step(10)
    const deliverAll = holdMessages()
    // Shortly before, during and after the melee, and on the next morning.
    for (const hour of [22.1, 22.6, 22.8, 32]) skipTo(hour)
    deliverAll()
    await game.step(10)
    expect(gameData.serverTime.getWeekDay()).toBe(calendar.weekDay())
    expect([...gameData.activityIconList.timingIcons.keys()]).toEqual([])
  })
})

test('the player can still fight after the clock of his device was set back', async () => {
  let deviceTime = game.clock.now
  const start = game.clock.now
  const clock = new SteadyClock(
    () => deviceTime,
    () => game.clock.now - start,
  )
  engine.now = () => clock.now()
  await expectToFight()
  deviceTime -= 5 * MINUTE
  traveller.scene.attackTester.stopAFK()
  await game.step(300)
  expect(listSkillsOnCooldown()).toEqual([])
  await expectToFight()
})

test('a login right after a logout shows monsters, plays music and lets the player fight', async () => {
  await expectToFight()
  const music = vi.spyOn(engine.audio, 'playMusic')
  facade.sdk.logout()
  role.pos = valleyPlaces.foxWood
  player = await game.enter(role.account)
  expect(traveller.scene.sceneMonsterController.getView(await traveller.findMonster())).toBeTruthy()
  expect(music.mock.lastCall![0]).toContain(
    String(gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!.music),
  )
  await expectToFight()
})
