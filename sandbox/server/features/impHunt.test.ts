import { expect, test, vi } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { Guest } from '../Guest'
import { countMoney } from '../money'
import { rowsOf } from '../rows'
import { addVeterans } from '../veterans'
import type { Hero } from '../world/Hero'

test('new imps are weaker when the stronger player has left the hunt', () => {
  const { veteran } = addVeterans(world)
  const [strong, weak] = [new Guest(world, veteran), join('甲')]
  strong.arrive()
  world.calendar.skipToEvent(TimedEvent.impHunt)
  const [leader, hero] = [strong, weak].map(guest => enter(guest, copies.ZUOYAO_COPYID)) as [Hero, Hero]
  const { monsters } = hero.zone!
  const prey = [...monsters.values()].find(({ isDead }) => !isDead)!
  prey.hurt(prey.hp, leader)
  strong.ask(codes.COPY_EXIT)
  const known = new Set(monsters.values())
  world.clock.advance(20_000)
  const next = [...monsters.values()].find(monster => !known.has(monster) && monster.row === prey.row)!
  expect(next.maxHp).toBeLessThan(prey.maxHp / 2)
})

test('a returning player meets imps of his own strength, though a stronger friend has hunted on', () => {
  const { veteran } = addVeterans(world)
  const [weak, strong] = [join('甲'), new Guest(world, veteran)]
  strong.arrive()
  world.calendar.skipToEvent(TimedEvent.impHunt)
  const [hero, friend] = [weak, strong].map(guest => enter(guest, copies.ZUOYAO_COPYID)) as [Hero, Hero]
  const { monsters } = hero.zone!
  const life = Math.max(...[...monsters.values()].map(({ maxHp }) => maxHp))
  weak.leave()
  for (const prey of monsters.values()) prey.hurt(prey.hp, friend)
  world.clock.advance(20_000)
  const again = new Guest(world, weak.role)
  again.arrive()
  expect(enter(again, copies.ZUOYAO_COPYID).zone!.monsters).toBe(monsters)
  expect(Math.max(...[...monsters.values()].map(({ maxHp }) => maxHp))).toBe(life)
})

test('the imp hunt pays the award that it showed, though the immortal rank rises meanwhile', () => {
  const guest = join('甲')
  guest.role.self.xianwei = 1
  world.calendar.skipToEvent(TimedEvent.impHunt)
  const hero = enter(guest, copies.ZUOYAO_COPYID)
  guest.role.self.xianwei = 2
  const copper = countMoney(guest.role, 'copper')
  const { awardList } = catchImpsForFirstBox(hero)
  guest.ask(codes.COPY_EXIT)
  expect(countMoney(guest.role, 'copper') - copper).toBe(awardList[0][1])
})

test('a player who has won a box in the imp hunt is also told his experience when he leaves', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.impHunt)
  catchImpsForFirstBox(enter(guest, copies.ZUOYAO_COPYID))
  const tip = vi.spyOn(guest.player, 'tip')
  guest.ask(codes.COPY_EXIT)
  guest.arrive()
  expect(tip.mock.lastCall?.[0]).toMatch(/共获得\d+经验/)
})

/** Catches as many imps of each kind as the first box needs. */
function catchImpsForFirstBox(hero: Hero) {
  const row = rowsOf(AwardTemplateInfo).find(({ type }) => type === AwardType.impHunt)!
  for (const [id, count] of row.condition.split('|').map(part => part.split(',').map(Number))) {
    const imp = [...hero.zone!.monsters.values()].find(({ row }) => row.id === id)!
    for (let i = 0; i < count; i++) {
      imp.hurt(imp.hp, hero)
      imp.respawn()
    }
  }
  return row
}
