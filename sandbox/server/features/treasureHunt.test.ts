import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { takeTreasureHuntAwardRequest } from '../../../src/features/copy/damageAwards'
import { treasureHuntReply } from '../../../src/features/events/eventMessages'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { items } from '../../content/ids'
import { inFrontOf } from '../../content/places'
import { Guest } from '../Guest'
import { countMoney } from '../money'
import { rowsOf } from '../rows'
import { addVeterans } from '../veterans'
import type { Monster } from '../world/Monster'
import { distance } from '../world/space'

test.each([
  ['has fallen', 0],
  ['has nearly fallen', 0.1],
])('a new player of the treasure hunt gets another beast when the first one %s', (_name, left) => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hero = enter(one, copies.XUNBAO_COPYID)
  const zone = hero.zone!
  const [beast] = zone.monsters.values()
  beast.hurt(beast.hp - Math.ceil(beast.maxHp * left), hero)
  const [next] = enter(other, copies.XUNBAO_COPYID).zone!.monsters.values()
  expect([next.zone === zone, next.hp]).toEqual([false, next.maxHp])
  one.leave()
  const again = new Guest(world, one.role)
  again.arrive()
  expect(enter(again, copies.XUNBAO_COPYID).zone === zone).toBe(left > 0)
})

test('the beast of the treasure hunt stays at its place instead of walking onto the player', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hero = enter(guest, copies.XUNBAO_COPYID)
  const [beast] = hero.zone!.monsters.values()
  Object.assign(beast, { hp: 1e9, maxHp: 1e9, attack: 0 })
  // The bots attack first.
  world.clock.advance(5000)
  hero.teleport(inFrontOf(beast.home))
  world.clock.advance(60_000)
  expect(distance(beast.pos, beast.home)).toBeLessThan(50)
})

test.each([
  ['a player does not join a much weaker player', ['甲', '云中鹤'], false],
  ['a player can join a much stronger player', ['云中鹤', '甲'], true],
])('in the treasure hunt %s', (_name, nicks, areTogether) => {
  const { veteran } = addVeterans(world)
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const [first, second] = nicks.map(nick => {
    const guest = nick === veteran.self.nick ? new Guest(world, veteran) : join(nick)
    guest.arrive()
    return enter(guest, copies.XUNBAO_COPYID).zone
  })
  expect(first === second).toBe(areTogether)
})

test.each([
  ['has killed a beast', ['甲']],
  ['has left a beast to his friend', ['甲', '乙']],
])('a player who %s and repeats the treasure hunt gets only what he picks up', (...row) => {
  const guests = row[1].map(join)
  const [guest, last] = [guests[0], guests.at(-1)!]
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hunt = (hunter: Guest) => {
    hunter.ask(codes.COPY_XUNBAO_MATCH)
    world.clock.advance(5000)
    hunter.arrive()
    return [...hunter.player.hero.zone!.monsters.values()][0]
  }
  const fell = (beast: Monster, hunter: Guest) => {
    beast.hurt(beast.hp, hunter.player.hero)
    hunter.ask(codes.COPY_EXIT)
    hunter.arrive()
  }
  const [beast] = guests.map(hunt)
  // This much damage opens all boxes.
  beast.hurt(beast.maxHp / 4, guest.player.hero)
  if (last !== guest) guest.ask(codes.COPY_EXIT)
  guest.arrive()
  fell(beast, last)
  guest.hear(copyResultReply)

  const copperBefore = countMoney(guest.role, 'copper')
  fell(hunt(guest), guest)
  const [{ result }] = guest.hear(copyResultReply)
  expect(result.gains).toEqual([
    { templateId: items.goldIngot, count: 10 },
    { templateId: items.silverBox, count: 5 },
    { templateId: items.copper, count: 50_000 },
  ])
  expect(countMoney(guest.role, 'copper') - copperBefore).toBe(50_000)
  const copper = countMoney(guest.role, 'copper')
  end(TimedEvent.treasureHunt)
  expect(countMoney(guest.role, 'copper')).toBe(copper)
})

test('no box of the treasure hunt pays twice if the player’s immortal rank rises meanwhile', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hero = enter(guest, copies.XUNBAO_COPYID)
  const stage = Math.max(1, guest.role.self.xianwei)
  const [boxes, others] = [stage, stage + 1].map(rank =>
    rowsOf(RankAwardTemplateInfo).filter(
      row => row.type === RankAwardType.treasureHunt && row.stage === rank,
    ),
  ) as [RankAwardTemplateInfo[], RankAwardTemplateInfo[]]
  const [beast] = hero.zone!.monsters.values()
  beast.hurt(beast.maxHp / 4, hero)
  guest.role.self.xianwei = stage + 1
  for (const { id: awardId } of boxes) guest.post(takeTreasureHuntAwardRequest, { awardId })
  expect(guest.hear(treasureHuntReply).at(-1)!.damage.awardIds).toEqual(boxes.map(({ id }) => id))
  // After a lost connection the player sees the boxes of his new immortal rank.
  guest.leave()
  const again = new Guest(world, guest.role)
  again.arrive()
  enter(again, copies.XUNBAO_COPYID)
  expect(again.hear(treasureHuntReply).at(-1)!.damage.awardIds).toEqual(others.map(({ id }) => id))
})

test('a player who does a quarter of the damage opens all boxes of the treasure hunt', () => {
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const guests = [join('甲'), new Guest(world, addVeterans(world).veteran)]
  guests[1].arrive()
  for (const guest of guests) {
    const hero = enter(guest, copies.XUNBAO_COPYID)
    const [beast] = hero.zone!.monsters.values()
    // Each of the three bots does less damage than the player.
    beast.hurt(beast.maxHp / 4, hero)
    guest.ask(codes.COPY_XUNBAO_INFO)
    const stage = Math.max(1, guest.role.self.xianwei)
    const boxes = rowsOf(RankAwardTemplateInfo).filter(
      row => row.type === RankAwardType.treasureHunt && row.stage === stage,
    )
    expect(boxes).toHaveLength(3)
    for (const { id: awardId } of boxes) guest.post(takeTreasureHuntAwardRequest, { awardId })
    expect(guest.hear(treasureHuntReply).at(-1)!.damage.awardIds).toEqual(boxes.map(({ id }) => id))
    guest.ask(codes.COPY_EXIT)
  }
})
