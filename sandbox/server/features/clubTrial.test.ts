import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { Guest } from '../Guest'
import { addVeterans } from '../veterans'
import type { Hero } from '../world/Hero'

test('in a club’s trial the player is helped by bots of his own club', () => {
  const { veteran } = addVeterans(world)
  const guest = new Guest(world, veteran)
  guest.arrive()
  world.calendar.skipToEvent(TimedEvent.clubTrial)
  const { heroes } = enter(guest, copies.CLUBBOSS_SHILIANID).zone!
  const clubIds = [...heroes].map(({ role }) => role.self.clubId)
  expect(clubIds).toEqual(Array(4).fill(veteran.self.clubId))
})

test('a member who comes when the last boss of his club’s trial is nearly dead begins a new trial', () => {
  const [one, early, late] = [join('甲'), join('乙'), join('丙')]
  for (const { role } of [one, early, late]) role.self.clubId = 1
  world.calendar.skipToEvent(TimedEvent.clubTrial)
  const hero = enter(one, copies.CLUBBOSS_SHILIANID)
  const zone = hero.zone!
  const wound = (share: number) => {
    const boss = [...zone.monsters.values()].find(({ isDead }) => !isDead)!
    boss.hurt(boss.maxHp * share, hero)
  }
  wound(0.9)
  expect(enter(early, copies.CLUBBOSS_SHILIANID).zone).toBe(zone)
  for (const share of [1, 1, 0.9]) {
    wound(share)
    world.clock.advance(6000)
  }
  expect(enter(late, copies.CLUBBOSS_SHILIANID).zone).not.toBe(zone)
})

test('the next boss of a club’s trial is weaker when the stronger player has left', () => {
  const { veteran } = addVeterans(world)
  const [strong, weak] = [new Guest(world, veteran), join('甲')]
  strong.arrive()
  weak.role.self.clubId = veteran.self.clubId
  world.calendar.skipToEvent(TimedEvent.clubTrial)
  const [leader, hero] = [strong, weak].map(guest => enter(guest, copies.CLUBBOSS_SHILIANID)) as [Hero, Hero]
  const findBoss = () => [...hero.zone!.monsters.values()].find(({ isDead }) => !isDead)!
  const first = findBoss()
  first.hurt(first.hp, leader)
  strong.ask(codes.COPY_EXIT)
  world.clock.advance(6000)
  expect(findBoss().maxHp).toBeLessThan(first.maxHp / 2)
})
