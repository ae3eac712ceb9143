import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { merchantsReply } from '../../../src/features/events/eventMessages'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { roadPlaces } from '../../content/places'
import { countMoney } from '../money'

test('a merchant who delivers his goods right before the end is paid once', () => {
  const merchant = join('甲')
  world.calendar.skipToEvent(TimedEvent.merchants)
  const hero = enter(merchant, copies.TGPS_COPYID)
  const before = countMoney(merchant.role, 'copper')
  merchant.ask(codes.TGPS_GET_AWARD)
  expect(merchant.hear(codes.TGPS_GET_AWARD)).toEqual([])
  hero.teleport(roadPlaces.goal)
  merchant.ask(codes.TGPS_GET_AWARD)
  end(TimedEvent.merchants)
  expect(countMoney(merchant.role, 'copper') - before).toBe(150_000)
  expect(hero.assignedZone?.copyId).toBe(0)
})

test('robbers wait for a merchant at their ambushes instead of fighting each other', () => {
  const merchant = join('甲')
  world.calendar.skipToEvent(TimedEvent.merchants)
  const hero = enter(merchant, copies.TGPS_COPYID)
  const listWounded = () => [...hero.zone!.heroes].filter(({ hp, maxHp }) => hp < maxHp)
  const pass = () => world.clock.advance(5000)
  pass()
  expect(listWounded()).toEqual([])
  hero.teleport(roadPlaces.ford)
  pass()
  expect(listWounded()).toEqual([hero])
})

test('a robbed merchant gets no new goods by leaving and coming back', () => {
  const merchant = join('甲')
  world.calendar.skipToEvent(TimedEvent.merchants)
  const hero = enter(merchant, copies.TGPS_COPYID)
  hero.hurt(hero.hp, [...hero.zone!.heroes].find(other => other !== hero)!)
  merchant.ask(codes.COPY_EXIT)
  merchant.arrive()
  enter(merchant, copies.TGPS_COPYID)
  const { players } = merchant.hear(merchantsReply).at(-1)!
  expect(players.find(({ userId }) => userId === hero.id)!.goods).toBe(800)
})

test('a merchant who has delivered his goods cannot enter again in the same run', () => {
  const [merchant, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.merchants)
  enter(merchant, copies.TGPS_COPYID).teleport(roadPlaces.goal)
  const road = enter(other, copies.TGPS_COPYID).zone
  merchant.ask(codes.TGPS_GET_AWARD)
  merchant.ask(codes.COPY_EXIT)
  merchant.arrive()
  merchant.hear(codes.COPY_ENTER)
  expect(enter(merchant, copies.TGPS_COPYID).zone?.copyId).toBe(0)
  expect(merchant.hear(codes.COPY_ENTER).map(payload => payload.readInt())).toEqual([5])
  expect(other.player.hero.zone).toBe(road)
})
