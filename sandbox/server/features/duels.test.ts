import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { ExpTemplateInfo } from '../../../src/data/templates/ExpTemplateList'
import { DuelOutcome, duelReply, duelRequest } from '../../../src/features/events/eventMessages'
import { DoushenState } from '../../../src/features/rank/rankings'
import { NOON } from '../../../tests/support/noon'
import { items } from '../../content/ids'
import { Clock, DAY } from '../Clock'
import { Guest } from '../Guest'
import { type Mail, mailsOf } from '../mails'
import { countMoney } from '../money'
import { withHonourBonus } from '../privileges'
import type { Role } from '../Role'
import { experienceOf, rowsOf } from '../rows'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { duelsOf, ladderOf } from './duels'
import type { Ladder } from './duels/Ladder'

let clock: Clock
let world: World
let ladder: Ladder
let guest: Guest

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
  ladder = ladderOf(world)
  guest = new Guest(world, addVeterans(world).veteran)
  guest.hear(ProtocolCodes.DOUSHEN_INFO)
})

const getState = () => new DoushenState().readFrom(guest.hear(ProtocolCodes.DOUSHEN_INFO).at(-1)!)

function challenge(rank: number, userId = ladder.holderOf(rank)?.id ?? 0) {
  guest.post(duelRequest, { userId, rank })
  return guest.hear(duelReply)[0]!
}

test('the winner of a duel gets the better rank, and the loser gets the winner’s former rank', () => {
  const loser = ladder.holderOf(51)!
  expect(challenge(51)).toMatchObject({ outcome: DuelOutcome.won, rank: 51 })
  expect([ladder.rankOf(guest.role), ladder.rankOf(loser)]).toEqual([51, 55])
  expect(getState()).toMatchObject({ doushenSelfRank: 51, doushenCount: 4, doushenCD: NOON / 1000 + 900 })
  // A victory over an opponent of a worse rank leaves the winner's rank unchanged.
  expect(challenge(60).outcome).toBe(DuelOutcome.won)
  expect(ladder.rankOf(guest.role)).toBe(51)
})

test('a new holder of a top rank is announced after he has watched the duel', () => {
  ladder.takeRank(50, guest.role)
  guest.role.self.combat = 1_000_000
  expect(challenge(1).outcome).toBe(DuelOutcome.won)
  clock.advance(8000)
  expect(guest.hear(ProtocolCodes.NOTICE_MESSAGE)).toEqual([])
  clock.advance(2000)
  expect(guest.hear(ProtocolCodes.NOTICE_MESSAGE)).toHaveLength(1)
})

test('a player who loses his rank at the duel altar is told his new rank and who beat him', () => {
  const rival = new Guest(world)
  const tip = vi.spyOn(rival.player, 'tip')
  ladder.takeRank(51, rival.role)
  challenge(51)
  expect(tip.mock.calls).toEqual([['云中鹤在斗神坛击败了你，夺走了第51名']])
  expect(mailsOf(rival.role)).toEqual([])
  const [state] = rival.hear(ProtocolCodes.DOUSHEN_INFO)
  expect(new DoushenState().readFrom(state!).doushenSelfRank).toBe(55)
})

test('a player who is beaten several times while he is offline finds one mail, with the last winner', () => {
  const rivals = ['甲', '乙', '丙'].map(nick => world.addRole(nick, 301, nick, 1))
  const beat = (loser: Role, winner: Role) => {
    const winningGuest = new Guest(world, winner)
    winner.self.combat = 1_000_000
    winningGuest.post(duelRequest, { userId: loser.id, rank: ladder.rankOf(loser) })
  }
  ladder.takeRank(50, guest.role)
  for (const [i, rival] of rivals.entries()) ladder.takeRank(60 + i, rival)
  guest.leave()
  for (const rival of rivals) beat(guest.role, rival)
  expect(ladder.rankOf(guest.role)).toBe(62)
  const news = mailsOf(guest.role).filter(({ title }) => title === '斗神坛战报')
  expect(news.map(({ text }) => text)).toEqual(['丙在斗神坛击败了你，夺走了第61名'])
})

test('the VIP bonus raises the honour of a duel, and the result shows it', () => {
  const honours = [0, 10].map(vipLevel => {
    guest.role.self.vipLevel = vipLevel
    const before = countMoney(guest.role, 'honour')
    return [challenge(60).honour, countMoney(guest.role, 'honour') - before]
  })
  expect(honours).toEqual([
    [30, 30],
    [39, 39],
  ])
  const award = (count: number) => [
    [items.honour, count],
    ...[items.copper, items.silverBox].map(id => [id, 100]),
  ]
  expect(withHonourBonus(guest.role, award(100)), 'and to nothing else').toEqual(award(130))
})

test('a single duel never brings enough experience for a whole level', () => {
  for (const { level } of rowsOf(ExpTemplateInfo)) {
    const { self } = guest.role
    Object.assign(self, { level, exp: experienceOf(level) })
    duelsOf(guest.role).attempts = 1
    expect(challenge(60).outcome).toBe(DuelOutcome.won)
    expect(self.level, `from level ${level}`).toBe(level)
  }
})

describe('a challenge is refused and costs nothing', () => {
  test.each([
    ['if another role holds the rank by now', 51, 12345],
    ['if it is for one of the top ranks and the player’s own rank is too low', 1, 0],
    ['if the rank does not exist', 2001, 0],
    ['if it is the player’s own rank', 55, undefined],
  ])('%s', (_why, rank, userId) => {
    expect(challenge(rank, userId)).toMatchObject({ outcome: DuelOutcome.refused, exp: 0 })
    expect(getState()).toMatchObject({ doushenCount: 5, doushenSelfRank: 55 })
  })
})

test('five duels are free, the sixth costs ten diamonds, and attempts come back one by one', () => {
  const countDiamonds = () => countMoney(guest.role, 'anyDiamonds')
  const before = countDiamonds()
  for (let i = 0; i < 5; i++) challenge(60)
  expect([getState().doushenCount, countDiamonds()]).toEqual([0, before])
  challenge(60)
  expect([getState().doushenCount, countDiamonds()]).toEqual([0, before - 10])
  clock.advance(901_000)
  expect(getState()).toMatchObject({ doushenCount: 1, doushenCD: NOON / 1000 + 1800 })
  clock.advance(4 * 900_000)
  expect(getState()).toMatchObject({ doushenCount: 5, doushenCD: 0 })
})

test('the rank that a player holds at midnight earns an award, which he can claim once', () => {
  guest.ask(ProtocolCodes.DOUSHEN_AWARD)
  expect(getState().doushenAwardState).toBe(0)
  challenge(54)
  world.calendar.skipTo(world.calendar.midnight() + 86401)
  expect(getState()).toMatchObject({ doushenAwardState: 1, doushenAwardRank: 54 })
  const before = countMoney(guest.role, 'honour')
  guest.ask(ProtocolCodes.DOUSHEN_AWARD)
  const after = countMoney(guest.role, 'honour')
  guest.ask(ProtocolCodes.DOUSHEN_AWARD)
  expect([after > before, countMoney(guest.role, 'honour')]).toEqual([true, after])
  expect(getState().doushenAwardState).toBe(0)
})

test('an unclaimed award comes by mail, but not those of the days on which the player was away', () => {
  const skipDays = (days: number) => world.calendar.skipTo(world.clock.seconds + days * DAY)
  skipDays(1)
  const isAward = ({ title }: Mail) => title === '斗神坛'
  const countBefore = mailsOf(guest.role).filter(isAward).length
  guest.leave()
  skipDays(7)
  expect(mailsOf(guest.role).filter(isAward)).toHaveLength(countBefore + 1)
  // The player can still claim the award of the last midnight.
  expect(duelsOf(guest.role).awardRank).toBeGreaterThan(0)
})

test('the duel altar offers five opponents near the player’s rank, and other ones the next time', () => {
  for (const rank of [1, 2, 55, 2000]) {
    ladder.takeRank(rank, guest.role)
    const [first, second] = [0, 1].map(() => ladder.drawOpponents(guest.role, world.random))
    expect(new Set([1, 2, 3, rank, ...first!]).size).toBe(rank > 3 ? 9 : 8)
    expect(second).not.toEqual(first)
  }
})
