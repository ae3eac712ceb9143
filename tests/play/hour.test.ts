import { afterEach, expect, test, vi } from 'vitest'
import { CAVE_COPY, maps } from '../../sandbox/content/ids'
import { facade, gameData } from '../../src/core/roots'
import { countAlive } from '../support/countAlive'
import { Game } from '../support/Game'
import { Traveller } from '../support/Traveller'
import { usedHeap } from '../support/usedHeap'

/** In minutes: through the city, the valley and the cave, one after the other. */
const ROUND = 3
const ROUNDS = 20
const MINUTE = 60000
/** Less than one a round: what lies on the ground has another picture each time. */
const GROWTH = 12
/** In megabytes: the bag fills, and the machine goes on compiling. */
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

test('an hour in the world, on another map each minute, leaves nothing behind', async () => {
  // A spy would keep all that was ever written.
  vi.stubGlobal('console', { ...console, log() {} })
  game = await Game.start()
  // He has what others get on the way: more tasks, more icons.
  await game.enter('云中鹤')
  const traveller = new Traveller(game)
  const { sceneMessageSender, attackTester } = traveller.scene

  /** Gives what is alive when the former map is gone and nobody of the new one is there. */
  const go = async (map: keyof typeof maps) => {
    if (traveller.self.stateInfo.getIsDead()) {
      await game.until('the way back', () => game.texts().includes('安全复活'))
      await game.press('btn1')
      await game.until('his new life', () => !traveller.self.stateInfo.getIsDead())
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
  const stay = async (end: number) => {
    while (game.clock.now < end) await game.step()
  }

  const begin = game.clock.now
  const counts: Counts[] = []
  const heaps: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const start = begin + round * ROUND * MINUTE
    if (round > 0) await go('city')
    await stay(start + MINUTE)
    await go('valley')
    attackTester.startAFK()
    await stay(start + 2 * MINUTE)
    counts.push(await go('cave'))
    await stay(start + 3 * MINUTE)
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
