import { afterEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { countAlive } from '../support/countAlive'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'
import { usedHeap } from '../support/usedHeap'

/** Minutes of a round, which leads through the city, the valley and the cave. */
const ROUND = 3
const ROUNDS = 20
const MINUTE = 60000
/**
 * How much a count may grow. It is less than one per round, since the items on the ground have other pictures each
 * time.
 */
const GROWTH = 12
/** Megabytes by which the heap may grow, because the bag fills up and code is still being compiled. */
const HEAP_GROWTH = 2

function countAll() {
  const alive = countAlive()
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
    if (traveller.self.stateInfo.getIsDead()) {
      await game.until('the way back', () => game.texts().includes('安全复活'))
      await game.press('btn1')
      await game.until('the revival', () => !traveller.self.stateInfo.getIsDead())
    }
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

  const begin = game.clock.now
  const counts: Counts[] = []
  const heaps: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const start = begin + round * ROUND * MINUTE
    if (round > 0) await changeMap('city')
    await playUntil(start + MINUTE)
    await changeMap('valley')
    attackTester.startAFK()
    await playUntil(start + 2 * MINUTE)
    counts.push(await changeMap('cave'))
    await playUntil(start + 3 * MINUTE)
    heaps.push(usedHeap())
  }

  const early = counts.slice(2, 5)
  const late = counts.slice(-3)
  for (const kind of Object.keys(early[0]!) as (keyof Counts)[]) {
    const most = Math.max(...early.map(count => count[kind]))
    expect(Math.min(...late.map(count => count[kind])), kind).toBeLessThan(most + GROWTH)
  }
  expect(Math.min(...heaps.slice(-3))).toBeLessThan(Math.max(...heaps.slice(2, 5)) + HEAP_GROWTH)
})
