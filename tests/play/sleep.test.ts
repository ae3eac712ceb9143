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
/** As the server sees him. */
let player: Player

/** Three minutes before the full hour, among monsters that take no one's presence kindly. */
beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  game = await Game.start()
  game.clock.advanceTo(game.clock.now + HOUR - 3 * MINUTE)
  role = [...game.world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  role.mapId = maps.valley.id
  role.place = valleyPlaces.foxWood
  player = await game.enter(role.account)
  traveller = new Traveller(game)
})

afterEach(async () => {
  vi.restoreAllMocks()
  await game.close()
})

const restingSkills = () =>
  [...gameData.skillItemList.skillList.values()].filter(skill => skill.isInCD()).map(({ id }) => id)

/** He strikes with all that he has, and within moments one of them lies there. */
async function fightOn() {
  const { monsters } = player.hero!.zone!
  const fallen = () => [...monsters.values()].filter(({ isDead }) => isDead).length
  const monster = await traveller.findMonster()
  const before = fallen()
  const skill = vi.spyOn(gameData.skillItemList, 'moveAFKSkillToBack')
  traveller.scene.attackTester.startAFK()
  await game.until(`the end of ${monster.getName()}`, () => fallen() > before, 300)
  expect(skill).toHaveBeenCalled()
}

describe('a page that sleeps over the full hour', () => {
  /** It has no frames meanwhile, but the world goes on, and what it says arrives. */
  async function sleep(time: number) {
    game.scene.jsc.pause()
    for (const end = game.clock.now + time; game.clock.now < end; ) {
      game.clock.advanceTo(game.clock.now + 100)
      await new Promise(setImmediate)
    }
    game.scene.jsc.resume()
  }

  /** Some phones stop the whole page: what is told arrives when the returned function is called. */
  function freeze() {
    const { prototype } = LocalSocket as unknown as { prototype: { deliver(bytes: Uint8Array): void } }
    const { deliver } = prototype
    const held: (() => void)[] = []
    const spy = vi.spyOn(prototype, 'deliver').mockImplementation(function (this: unknown, bytes) {
      const copy = bytes.slice()
      held.push(() => deliver.call(this as LocalSocket & typeof prototype, copy))
    })
    return () => {
      spy.mockRestore()
      for (const arrive of held) arrive()
    }
  }

  /** The farthest that a living monster is seen from where it is, or will be in a moment. */
  function greatestError() {
    const { getDistance } = facade.stringUtils
    const { monsterList } = traveller.scene.sceneInfo.sceneMonsterList
    const { hero } = player
    const errors = [...hero!.zone!.monsters.values()].map(({ id, pos, path, isDead }) => {
      const seen = monsterList.get(id)?.getPos()
      // Of those farther away he is told nothing.
      return seen && !isDead && isInSight(pos, hero!.pos)
        ? Math.min(...[pos, ...path].map(place => getDistance(seen, place)))
        : 0
    })
    return Math.max(...errors)
  }

  test.each([
    ['as it happens', () => () => {}],
    ['only when it wakes', freeze],
  ])('hears of the world %s, shows how things stand, and lets him fight on at once', async (_how, hold) => {
    const blows = vi.spyOn(player.hero!, 'hp', 'set')
    const arrive = hold()
    await sleep(5 * MINUTE)
    expect(blows.mock.calls.length).toBeGreaterThan(100)
    arrive()
    await game.step()
    expect(facade.layerManager.sceneBloodNode.children.length).toBeLessThan(20)
    await game.step(10)
    expect(greatestError()).toBeLessThan(80)
    expect(traveller.self.getHp()).toBe(player.hero!.hp)
    expect(restingSkills()).toEqual([])
    expect(Math.abs(gameData.serverTime.getSystemTime() - game.clock.now)).toBeLessThan(1000)
    await fightOn()
  })

  test('that was midnight shows none of the events that ended meanwhile', async () => {
    const { calendar } = game.world
    const skipTo = (hour: number) => calendar.skipTo(evening + hour * 3600)
    const evening = calendar.midnight()
    // The device shows whatever time it is in the world.
    engine.now = () => game.clock.now
    skipTo(21.9)
    await game.step(10)
    const arrive = freeze()
    // The melee is near, open and over.
    for (const hour of [22.1, 22.6, 22.8, 32]) skipTo(hour)
    arrive()
    await game.step(10)
    expect(gameData.serverTime.getWeekDay()).toBe(calendar.weekDay())
    expect([...gameData.activityIconList.timingIcons.keys()]).toEqual([])
  })
})

test('a device whose clock is set back by five minutes keeps nobody from fighting', async () => {
  let device = game.clock.now
  const start = game.clock.now
  const clock = new SteadyClock(
    () => device,
    () => game.clock.now - start,
  )
  engine.now = () => clock.now()
  await fightOn()
  device -= 5 * MINUTE
  traveller.scene.attackTester.stopAFK()
  await game.step(300)
  expect(restingSkills()).toEqual([])
  await fightOn()
})

test('who logs in right after a logout fights, sees and hears at once', async () => {
  await fightOn()
  const music = vi.spyOn(engine.audio, 'playMusic')
  facade.sdk.logout()
  role.place = valleyPlaces.foxWood
  player = await game.enter(role.account)
  expect(traveller.scene.sceneMonsterController.getView(await traveller.findMonster())).toBeTruthy()
  expect(music.mock.lastCall![0]).toContain(
    String(gameData.allTemplates.mapTemplateList.getMap(maps.valley.id)!.music),
  )
  await fightOn()
})
