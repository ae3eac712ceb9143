import { expect, test, vi } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { listMails } from '../../../tests/support/listMails'
import { copies } from '../../content/copies'
import { addMoney, countMoney } from '../money'
import { findRecord } from '../RunRecord'
import type { Hero } from '../world/Hero'

test('the map of an event stays open until the event ends', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.merchants)
  const { zone } = enter(guest, copies.TGPS_COPYID)
  expect(zone).toMatchObject({ endsAt: world.calendar.findOpenEvent(TimedEvent.merchants)!.to })
})

test.each([
  ['the palace of illusions', TimedEvent.illusion, codes.TGHJ_MATCH],
  ['the war of kings', TimedEvent.kings, codes.WAR_OF_KINGS_MATCH],
])('a match for %s that is found after the end of the event is refused', (_name, event, code) => {
  const guest = join('甲')
  world.calendar.skipToEvent(event)
  world.calendar.skipTo(world.calendar.findOpenEvent(event)!.to - 1)
  guest.ask(code)
  world.clock.advance(5000)
  expect(guest.player.hero.assignedZone?.copyId).toBe(0)
  expect(guest.hear(codes.COPY_ENTER).map(payload => payload.readInt())).toEqual([7])
})

test.each([
  ['treasure hunt', TimedEvent.treasureHunt, copies.XUNBAO_COPYID],
  ['melee of the camps', TimedEvent.campMelee, copies.DALUANDOU_COPYID],
  ['merchants', TimedEvent.merchants, copies.TGPS_COPYID],
])('in the event "%s" all fighters start at different spots', (_name, event, copyId) => {
  const guests = [join('甲'), join('乙')]
  world.calendar.skipToEvent(event)
  for (const guest of guests) guest.post(enterCopyRequest, { copyId, mission: 1 })
  const heroes = [...guests[0].player.hero.assignedZone!.heroes, ...guests.map(({ player }) => player.hero)]
  const spots = heroes.map(({ pos: { x, y } }) => `${Math.round(x)} ${Math.round(y)}`)
  expect(new Set(spots).size).toBe(heroes.length)
})

test.each([
  ['an imp', TimedEvent.impHunt, copies.ZUOYAO_COPYID],
  ['a demon', TimedEvent.demonHunt, copies.LIEMO_COPYID],
])('every player who hits %s counts as its killer, also beside a stronger one', (_name, event, copyId) => {
  const guests = [join('甲'), join('乙')]
  world.calendar.skipToEvent(event)
  const [weak, strong] = guests.map(guest => enter(guest, copyId)) as [Hero, Hero]
  const prey = [...weak.zone!.monsters.values()].find(({ isDead }) => !isDead)!
  prey.hurt(1, weak)
  prey.hurt(prey.hp, strong)
  expect(guests.map(({ role }) => findRecord(role, copyId)!.score)).toEqual([1, 1])
})

test.each([
  ["the people's boss", TimedEvent.peoplesBoss, copies.QMZF_COPYID, '奖励将在结束时发放', 2],
  ['the demons', TimedEvent.demonHunt, copies.LIEMO_COPYID, '奖励将在结束时发放', 1],
  ['the imps', TimedEvent.impHunt, copies.ZUOYAO_COPYID, '2000经验', 0],
])('a player who has fought %s and leaves is rewarded at the end, an onlooker is not', (...row) => {
  const [, event, copyId, text, prizes] = row
  const [guest, onlooker] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(event)
  enter(onlooker, copyId)
  onlooker.ask(codes.COPY_EXIT)
  onlooker.leave()
  const hero = enter(guest, copyId)
  const [prey] = hero.zone!.monsters.values()
  prey.hurt(prey.row.isBoss ? 1 : prey.hp, hero)
  const tip = vi.spyOn(guest.player, 'tip')
  guest.ask(codes.COPY_EXIT)
  guest.arrive()
  expect(tip.mock.lastCall?.[0]).toContain(text)
  guest.leave()
  end(event)
  expect([guest, onlooker].map(({ role }) => listMails(role).length)).toEqual([prizes, 0])
})

test('the mail after the evening boss has the name that the calendar gives the event', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.eveningBoss)
  const hero = enter(guest, copies.QMZF_COPYID)
  const [boss] = hero.zone!.monsters.values()
  boss.hurt(boss.hp, hero)
  end(TimedEvent.eveningBoss)
  const [mail] = listMails(guest.role)
  expect(mail).toMatchObject({ title: '黄昏征伐排名奖励', text: '你在黄昏征伐中获得第1名，奖励随信附上。' })
})

test('a player who lies dead when the boss falls pays nothing to revive', () => {
  const guests = ['甲', '乙'].map(join)
  world.calendar.skipToEvent(TimedEvent.peoplesBoss)
  const [fallen, winner] = guests.map(guest => enter(guest, copies.QMZF_COPYID)) as [Hero, Hero]
  addMoney(fallen.role, 'diamonds', 10)
  const [boss] = fallen.zone!.monsters.values()
  fallen.hurt(fallen.hp, boss)
  boss.hurt(boss.hp, winner)
  guests[0].ask(codes.PLAYER_RELIVE, out => out.writeByte(2))
  expect([fallen.isDead, countMoney(fallen.role, 'diamonds')]).toEqual([false, 10])
})

test('a player who has left a boss fight can return, even if others needed its bots meanwhile', () => {
  const guests = [...'甲乙丙丁戊己'].map(join)
  world.calendar.skipToEvent(TimedEvent.peoplesBoss)
  const [zone] = guests.map(guest => {
    const hero = enter(guest, copies.QMZF_COPYID)
    const { zone } = hero
    const [boss] = zone!.monsters.values()
    boss.hurt(1, hero)
    guest.ask(codes.COPY_EXIT)
    guest.arrive()
    return zone
  })
  expect(enter(guests[0], copies.QMZF_COPYID).zone).toBe(zone)
})
