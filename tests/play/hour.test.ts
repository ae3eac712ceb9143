import { afterEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { countLiveObjects } from '../support/countLiveObjects'
import { Game } from '../support/Game'
import { measureUsedHeap } from '../support/measureUsedHeap'
import { Traveller } from '../support/Traveller'

/** In milliseconds. */
const MINUTE = 60_000
/** A round leads through the city, the valley and the cave, with a minute in each. */
const ROUND_TIME = 3 * MINUTE
const ROUNDS = 20
/**
 * How much a count may grow in an hour. An object that leaks in each round exceeds this. Smaller changes are no leaks:
 * for example, monsters drop other items each time.
 */
const MAX_GROWTH = 12
/** Megabytes by which the heap may grow, because the bag fills up and code is still being compiled. */
const MAX_HEAP_GROWTH = 2

function countAll() {
  const alive = countLiveObjects()
  return { ...alive, listeners: alive.listeners.length }
}

type Counts = ReturnType<typeof countAll>

let game: Game

afterEach(async () => {
  vi.unstubAllGlobals()
  await game.close()
})

test('an hour in the world, on another map each minute, leaks nothing', async () => {
  // A spy would keep every logged value in memory.
  vi.stubGlobal('console', { ...console, log() {} })
  game = await Game.start()
  // This role already has all tasks and icons, which new roles get on the way.
  await game.enter('云中鹤')
  const traveller = new Traveller(game)
  const { sceneMessageSender, attackTester } = traveller.scene

  /**
   * Changes the map. Returns what is alive when the last map is gone and the figures of the new one are not there yet.
   */
  const changeMap = async (map: keyof typeof maps) => {
    if (traveller.self.stateInfo.getIsDead()) await traveller.revive()
    const { id, name } = maps[map]
    if (map === 'cave') facade.copyMessageSender.sendEnterCopy(CAVE_COPY)
    else sceneMessageSender.sendFlyToMap(id)
    await game.until(name, () => gameData.currentMapId === id)
    await game.step(2)
    const alive = countAll()
    await game.until(name, () => facade.panelQuote.getLoadingPercent() === 0)
    return alive
  }
  const playUntil = async (end: number) => {
    while (game.clock.now < end) await game.step()
  }

  const firstStart = game.clock.now
  const counts: Counts[] = []
  const heaps: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const start = firstStart + round * ROUND_TIME
    if (round > 0) await changeMap('city')
    await playUntil(start + MINUTE)
    await changeMap('valley')
    attackTester.startAFK()
    await playUntil(start + 2 * MINUTE)
    counts.push(await changeMap('cave'))
    await playUntil(start + ROUND_TIME)
    heaps.push(measureUsedHeap())
  }

  for (const kind of Object.keys(counts[0]!) as (keyof Counts)[]) {
    const growth = measureGrowth(counts.map(count => count[kind]))
    expect(growth, `the growth of the number of ${kind} in an hour`).toBeLessThan(MAX_GROWTH)
  }
  expect(measureGrowth(heaps), 'the growth of the heap in megabytes').toBeLessThan(MAX_HEAP_GROWTH)
})

/** Compares the last rounds with early ones. The first two do not count, since they load what stays in memory. */
const measureGrowth = (valueByRound: readonly number[]) =>
  Math.min(...valueByRound.slice(-3)) - Math.max(...valueByRound.slice(2, 5))
