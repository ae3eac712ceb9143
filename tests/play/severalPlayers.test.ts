import { expect, test, vi } from 'vitest'
import { seededRandom } from '../../sandbox/seededRandom'
import type { Game } from '../support/Game'
import { muteLog } from '../support/muteLog'
import type { Wanderer } from '../support/Wanderer'

const ROUNDS = 300
/** The players come to rest, and compare what they see with the server, after so many actions. */
const ROUNDS_BETWEEN_RESTS = 25
/** The longest pause between two actions, in frames. */
const MAX_PAUSE = 40
/** Frames until everybody has come to rest. */
const REST_FRAMES = 400
/** A difference counts only if it is still there after so many frames: monsters go on moving and fighting. */
const LASTING_FRAMES = 70
/** The last actions that a failure lists. */
const REPORTED_ACTIONS = 20

/**
 * Starts another client with modules of its own, since `gameData`, `facade` and the engine are global. It enters the
 * world at once: until then it loads modules, and would share those of the next client.
 */
async function addPlayer(name: string, level: number, random: () => number, host?: Game) {
  vi.resetModules()
  await import('../../src/engine/headless')
  const { Wanderer } = await import('../support/Wanderer')
  return Wanderer.enter(name, level, random, host)
}

/** Lists what the players see differently from the server, and go on seeing so. */
async function listLastingDifferences(players: readonly Wanderer[], game: Game) {
  const list = () => players.flatMap(player => player.listDifferences())
  let differences = list()
  for (const _ of [1, 2]) {
    await game.step(LASTING_FRAMES)
    const present = new Set(list())
    differences = differences.filter(difference => present.has(difference))
  }
  return differences
}

test.each([1, 2])(
  'three players with clients of their own see each other, monsters, drops and plants as the server has them (seed %i)',
  async seed => {
    muteLog()
    const random = seededRandom(seed)
    const first = await addPlayer('甲甲', 8, random)
    const { game } = first
    const players = [
      first,
      await addPlayer('乙乙', 30, random, game),
      await addPlayer('丙丙', 60, random, game),
    ]
    const actions: string[] = []
    for (let round = 1; round <= ROUNDS; round++) {
      const player = players[Math.floor(random() * players.length)]!
      actions.push(await player.act())
      await game.step(Math.floor(random() * MAX_PAUSE))
      if (round % ROUNDS_BETWEEN_RESTS !== 0) continue
      for (const each of players) each.rest()
      await game.step(REST_FRAMES)
      const context = `after ${actions.slice(-REPORTED_ACTIONS).join(', ')}`
      expect(await listLastingDifferences(players, game), context).toEqual([])
    }
    for (const player of players.toReversed()) await player.game.close()
  },
)
