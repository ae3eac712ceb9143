import { afterEach, expect, test, vi } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { NOON } from '../../tests/support/noon'
import { items, maps } from '../content/ids'
import { valleyPlaces } from '../content/places'
import { brokenFiles } from '../found'
import { seededRandom } from '../seededRandom'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { addMoney, countMoney } from './money'
import { rowsOf } from './rows'
import { addVeterans } from './veterans'
import { UNANSWERED_ERROR, World } from './World'
import { distance } from './world/space'

const { ACCOUNT_LOGIN, LOGOUT } = ProtocolCodes
/** These messages end the connection. */
const ENDS: readonly number[] = [ACCOUNT_LOGIN, LOGOUT]
const TRIES = 20

afterEach(() => vi.restoreAllMocks())

test('all features load, and none of them fails at random messages from players in the game', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const clock = new Clock(NOON)
  const world = new World(clock)
  const chance = seededRandom(1)
  const guests = [new Guest(world), new Guest(world)]
  for (const guest of guests) guest.arrive()
  for (const code of Object.values(ProtocolCodes).filter(code => !ENDS.includes(code))) {
    for (let i = 0; i < TRIES; i++) {
      guests[i % 2]!.ask(code, out => {
        // Small numbers are more frequent, since they are ids that exist.
        for (let byte = 0; byte < 4 * i; byte++) out.writeByte(Math.floor(128 * chance() ** 8))
      })
    }
  }
  clock.advance(60_000)
  // Many codes are only sent by the server, so that no feature answers them.
  const isAnswered = ([, error]: unknown[]) => !(error instanceof Error && error.message === UNANSWERED_ERROR)
  expect(failures.mock.calls.filter(isAnswered)).toEqual([])
  expect(brokenFiles).toEqual([])
  expect(guests.map(({ isOpen }) => isOpen)).toEqual([true, true])
})

test('a request that no feature answers is logged as an error with its code', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {})
  new Guest(new World(new Clock(NOON))).ask(ProtocolCodes.SYS_MESS)
  expect(failures.mock.calls).toEqual([
    [expect.stringContaining(`${ProtocolCodes.SYS_MESS}`), new Error(UNANSWERED_ERROR)],
  ])
})

test('messages from a closed connection are ignored when the role has logged in again', () => {
  const world = new World(new Clock(NOON))
  const first = new Guest(world)
  const { role } = first
  addMoney(role, 'boundDiamonds', 1000)
  first.leave()
  const second = new Guest(world, role)
  second.arrive()
  const row = rowsOf(ShopTemplateInfo).find(({ templateId }) => templateId === items.healingPotion)!
  first.post(buyRequest, { shopItemId: row.id, count: 1 })
  first.arrive()
  expect(countMoney(role, 'boundDiamonds')).toBe(1000)
  expect([...second.player.hero.zone!.heroes].filter(({ id }) => id === role.id)).toHaveLength(1)
})

test('players are disconnected after a long sleep of the machine, and go on unharmed after a short one', () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  const { veteran } = addVeterans(world)
  Object.assign(veteran, { mapId: maps.valley.id, pos: valleyPlaces.foxWood })
  const guest = new Guest(world, veteran)
  guest.arrive()
  const blows = vi.spyOn(guest.player.hero, 'hp', 'set')
  // On a real connection the close event comes later.
  const close = vi.spyOn(guest.player, 'close').mockReturnValue()
  const night = 8 * 3600
  world.passTime(night * 1000)
  expect([veteran.leftAt, clock.seconds - veteran.leftAt]).toEqual([NOON / 1000, night])
  expect(close).toHaveBeenCalledOnce()
  expect(blows).not.toHaveBeenCalled()

  // After a short sleep the player is still connected, and has lost no HP.
  const another = new Guest(world, veteran)
  another.arrive()
  const { now } = clock
  const wounds = vi.spyOn(another.player.hero, 'hp', 'set')
  world.passTime(300_000)
  expect([another.isOpen, clock.now - now]).toEqual([true, 300_000])
  expect(wounds).not.toHaveBeenCalled()
})

test('bots in the city rest apart from each other', () => {
  const world = new World(new Clock(NOON))
  new Guest(world).arrive()
  const townsfolk = world.bots.filter(({ homeMapId }) => homeMapId === maps.city.id)
  for (let second = 0; second < 120; second++) {
    world.clock.advance(1000)
    const resting = townsfolk.filter(({ isWalking }) => !isWalking)
    const isCrowded = resting.some((one, i) =>
      resting.slice(i + 1).some(other => distance(one.pos, other.pos) < 60),
    )
    expect([second, isCrowded]).toEqual([second, false])
  }
})

test("the game goes on after the machine's clock was set back", () => {
  const clock = new Clock(NOON)
  const world = new World(clock)
  for (const passed of [-3600_000, 1000]) world.passTime(passed)
  expect(clock.time).toBe(NOON + 1000)
})

test('an error in a timer is logged, and the other timers run on time', () => {
  const failures = vi.spyOn(console, 'error').mockImplementation(() => {})
  const clock = new Clock(NOON)
  const world = new World(clock)
  const ranAt: number[] = []
  for (const delay of [10, 50]) {
    clock.after(delay, () => {
      throw new Error('a fault')
    })
    clock.after(delay, () => ranAt.push(clock.time))
  }
  world.passTime(50)
  expect(failures).toHaveBeenCalledTimes(2)
  expect([...ranAt, clock.time]).toEqual([NOON + 10, NOON + 50, NOON + 50])
})
