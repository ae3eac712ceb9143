import { describe, expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { end, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { lastRun } from '../eventRuns'
import type { Guest } from '../Guest'
import { mailsOf } from '../mails'

test('a duel that ends after the war of kings still counts for the awards of its ranking', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.kings)
  for (const guest of [one, other]) guest.ask(codes.WAR_OF_KINGS_MATCH)
  world.clock.advance(5000)
  for (const guest of [one, other]) guest.arrive()
  end(TimedEvent.kings)
  expect(mailsOf(one.role)).toEqual([])
  const [winner, loser] = [one.player.hero, other.player.hero]
  loser.hurt(loser.hp, winner)
  const result = lastRun(world, copies.WANGZHE_COPYID).find(({ role }) => role === one.role)!
  expect(result.score).toBe(3)
  expect(mailsOf(one.role).map(({ text }) => text)).toEqual([
    `你在王者之战中获得第${result.rank}名，奖励随信附上。`,
  ])
  world.clock.advance(5000)
  expect(mailsOf(other.role)).toHaveLength(1)
})

test('a player whose opponent does not arrive wins the duel after a minute', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.kings)
  for (const guest of [one, other]) guest.ask(codes.WAR_OF_KINGS_MATCH)
  world.clock.advance(5000)
  // The other player's phone never loads the arena.
  other.arrive()
  world.clock.advance(65_000)
  expect(other.player.hero.assignedZone?.copyId).toBe(0)
  const scores = lastRun(world, copies.WANGZHE_COPYID).filter(({ role }) => role.account)
  expect(scores.map(({ role, score }) => [role, score])).toEqual([
    [other.role, 3],
    [one.role, 1],
  ])
})

describe('in the war of kings', () => {
  /** These players search for duels at the same time, and leave them at once. Returns their opponents’ names. */
  const duel = (...guests: Guest[]) => {
    for (const guest of guests) guest.ask(codes.WAR_OF_KINGS_MATCH)
    world.clock.advance(10_000)
    for (const guest of guests) guest.arrive()
    const opponents = guests.map(
      ({ player: { hero } }) => [...hero.zone!.heroes].find(other => other !== hero)!.role.self.nick,
    )
    for (const guest of guests) {
      guest.ask(codes.COPY_EXIT)
      guest.arrive()
    }
    return opponents
  }

  test('a player who is alone meets another bot in each duel', () => {
    const guest = join('甲')
    world.calendar.skipToEvent(TimedEvent.kings)
    const opponents = Array.from({ length: 20 }, () => duel(guest)[0]!)
    const repeated = opponents.filter((opponent, i) => opponent === opponents[i - 1])
    expect(repeated).toEqual([])
  })

  test('bots begin with the same scores each evening, however much they have won before', () => {
    const guest = join('甲')
    const beginEvening = () => {
      world.calendar.skipToEvent(TimedEvent.kings)
      return lastRun(world, copies.WANGZHE_COPYID).map(({ score }) => score)
    }
    const scores = beginEvening()
    for (let i = 0; i < 5; i++) duel(guest)
    expect(beginEvening()).toEqual(scores)
  })

  test('two waiting players meet, unless one of them has just fought the other', () => {
    const [one, other, third] = [join('甲'), join('乙'), join('丙')]
    world.calendar.skipToEvent(TimedEvent.kings)
    expect(duel(one, other)).toEqual(['乙', '甲'])
    expect(duel(one, third)).toEqual(['丙', '甲'])
    expect(duel(one, other)).not.toContain('甲')
    expect(duel(one, other)).toEqual(['乙', '甲'])
  })
})
