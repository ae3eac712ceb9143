import { expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { meleeReply } from '../../../src/features/events/eventMessages'
import { LuanDou2Info } from '../../../src/features/events/LuanDou2Info'
import { end, enter, join, world } from '../../../tests/support/eventWorld'
import { copies } from '../../content/copies'
import { lastRun } from '../eventRuns'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import { addVeterans } from '../veterans'
import type { Hero } from '../world/Hero'
import type { EventInstance } from './events/EventInstance'

test('a second player replaces a bot in the melee, and both are in its ranking', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.melee)
  const hero = enter(one, copies.LUANDOU2_COPYID)
  const rival = enter(other, copies.LUANDOU2_COPYID)
  const zone = hero.zone!
  expect([rival.zone === zone, zone.heroes.size, zone.isFoe(hero, rival)]).toEqual([true, 10, true])
  rival.hurt(rival.hp, hero)
  const { players, self } = one.hear(meleeReply).at(-1)!
  expect([self.score, players.find(({ userId }) => userId === rival.id)?.sign]).toEqual([10, 2])
  end(TimedEvent.melee)
  const run = lastRun(world, copies.LUANDOU2_COPYID)
  expect(run[0]?.role).toBe(one.role)
  expect(run.some(({ role }) => role === other.role)).toBe(true)
  expect(mailsOf(one.role).map(({ title }) => title)).toEqual(['大乱斗排名奖励'])
})

test.each([
  ['before', ['甲', '云中鹤']],
  ['after', ['云中鹤', '甲']],
])('the bots of a melee match both players if the weaker one comes %s the stronger one', (_name, nicks) => {
  const { veteran } = addVeterans(world)
  world.calendar.skipToEvent(TimedEvent.campMelee)
  const heroes = nicks.map(nick => {
    const guest = nick === veteran.self.nick ? new Guest(world, veteran) : join(nick)
    guest.arrive()
    return enter(guest, copies.DALUANDOU_COPYID)
  })
  const bot = [...heroes[0].zone!.heroes].find(({ player }) => !player)!
  for (const hero of heroes) {
    expect(bot.hpAndDefenceAgainst(hero).maxHp / hero.maxHp).toBeCloseTo(0.5, 1)
    expect(bot.attackAgainst(hero) / hero.attack).toBeCloseTo(0.5, 1)
  }
})

test('the panel and the mail of the melee name the same rank, also after a player has come late', () => {
  const [one, late] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.melee)
  const hero = enter(one, copies.LUANDOU2_COPYID)
  const bots = [...hero.zone!.heroes].filter(other => other !== hero)
  // Two bots get points by beating the player.
  for (const best of bots.slice(0, 2)) {
    hero.hurt(hero.hp, best)
    one.ask(codes.PLAYER_RELIVE, out => out.writeByte(1))
  }
  enter(late, copies.LUANDOU2_COPYID)
  end(TimedEvent.melee)
  for (const guest of [one, late]) {
    guest.arrive()
    const [outcome] = guest.hear(copyResultReply)
    expect(mailsOf(guest.role)[0].text).toContain(`第${outcome.result.stage}名`)
  }
  expect(
    lastRun(world, copies.LUANDOU2_COPYID)
      .slice(0, 2)
      .map(({ role }) => role),
  ).toEqual(expect.arrayContaining(bots.slice(0, 2).map(({ role }) => role)))
  expect(lastRun(world, copies.LUANDOU2_COPYID)).toHaveLength(11)
})

test('the last player in a melee wins after a minute, and stays in the ranking of the run', () => {
  const [winner, loser, next] = [join('甲'), join('乙'), join('丙')]
  world.calendar.skipToEvent(TimedEvent.melee)
  const hero = enter(winner, copies.LUANDOU2_COPYID)
  enter(loser, copies.LUANDOU2_COPYID)
  const zone = hero.zone!
  for (const foe of [...zone.heroes].filter(({ player }) => !player)) {
    for (let life = 0; life < 3; life++) {
      foe.hp = foe.maxHp
      foe.hurt(foe.hp, hero)
    }
  }
  world.clock.advance(5000)
  expect(zone.heroes.size).toBe(2)
  loser.leave()
  world.clock.advance(50_000)
  expect(hero.zone === zone).toBe(true)
  world.clock.advance(15_000)
  expect(hero.assignedZone?.copyId).toBe(0)
  expect(mailsOf(winner.role)).toHaveLength(1)

  enter(next, copies.LUANDOU2_COPYID)
  end(TimedEvent.melee)
  const run = lastRun(world, copies.LUANDOU2_COPYID)
  expect(run[0]).toMatchObject({ role: winner.role, rank: 1 })
  expect(run.map(({ role }) => role)).toContain(next.role)
  expect(new Set(run.map(({ role }) => role)).size).toBe(run.length)
})

test('a player who comes back to an empty melee wins it after a minute', () => {
  const [winner, loser] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.melee)
  const hero = enter(winner, copies.LUANDOU2_COPYID)
  const rival = enter(loser, copies.LUANDOU2_COPYID)
  for (const foe of [...hero.zone!.heroes].filter(({ player }) => !player)) {
    for (let life = 0; life < 3; life++) {
      foe.hp = foe.maxHp
      foe.hurt(foe.hp, hero)
    }
  }
  world.clock.advance(5000)
  winner.leave()
  rival.comeHome()
  world.clock.advance(70_000)
  const again = new Guest(world, winner.role)
  again.arrive()
  expect(enter(again, copies.LUANDOU2_COPYID).zone!.heroes.size).toBe(1)
  world.clock.advance(65_000)
  expect(mailsOf(winner.role)).toHaveLength(1)
})

test('the strongest fighter ranks first when he enters the melee', () => {
  const { veteran } = addVeterans(world)
  const guest = new Guest(world, veteran)
  guest.arrive()
  world.calendar.skipToEvent(TimedEvent.melee)
  enter(guest, copies.LUANDOU2_COPYID)
  expect(guest.hear(meleeReply)[0]!.self.rank).toBe(1)
})

test('a player who joins the melee late stands in the list at his own rank', () => {
  const [first, late] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.melee)
  const melee = enter(first, copies.LUANDOU2_COPYID).zone as EventInstance
  for (const fighter of melee.participants) melee.addScore(fighter, 10)
  enter(late, copies.LUANDOU2_COPYID)
  const ranking = new LuanDou2Info()
  ranking.init(late.hear(meleeReply).at(-1)!)
  const place = 1 + ranking.list.findIndex(({ userId }) => userId === late.role.id)
  expect(place).toBe(ranking.selfInfo!.rank)
})

test('a player who comes when all others have left the melee still finds opponents', () => {
  world.calendar.skipToEvent(TimedEvent.melee)
  const sizes = ['甲', '乙', '丙', '丁'].map(nick => {
    const guest = join(nick)
    const { size } = enter(guest, copies.LUANDOU2_COPYID).zone!.heroes
    guest.ask(codes.COPY_EXIT)
    guest.arrive()
    return size
  })
  expect(sizes).toEqual([10, 10, 10, 10])
})

test('the third death in a melee is final, and at the end survivors rank first', () => {
  const guests = ['甲', '乙', '丙'].map(join) as [Guest, Guest, Guest]
  world.calendar.skipToEvent(TimedEvent.melee)
  const [fallen, second, best] = guests.map(guest => enter(guest, copies.LUANDOU2_COPYID)) as [
    Hero,
    Hero,
    Hero,
  ]
  best.role.self.combat = 1
  fallen.role.self.combat = 1_000_000
  const relive = (where: number) => guests[0].ask(codes.PLAYER_RELIVE, out => out.writeByte(where))
  addMoney(fallen.role, 'diamonds', 100)
  for (const [price, lives] of [
    [10, 2],
    [20, 1],
    [20, 0],
  ] as const) {
    fallen.hurt(fallen.hp, best)
    expect(guests[0].hear(meleeReply).at(-1)!.self.sign).toBe(lives)
    relive(2)
    expect([countMoney(fallen.role, 'diamonds'), fallen.isDead]).toEqual([100 - price, lives === 0])
  }
  world.clock.advance(5000)
  guests[0].arrive()
  expect([fallen.assignedZone!.copyId, mailsOf(fallen.role).length]).toEqual([0, 0])
  expect(enter(guests[0], copies.LUANDOU2_COPYID).assignedZone!.copyId).toBe(0)
  end(TimedEvent.melee)
  const ranks = guests.map(({ role }) => {
    const [mail, ...others] = mailsOf(role)
    expect(others).toEqual([])
    return Number(/第(\d+)名/.exec(mail.text)![1])
  })
  expect(ranks).toEqual([...ranks].sort((one, other) => other - one))
  expect(second.isDead).toBe(false)
})

test('a melee without other players waits for a player who has lost his connection', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.melee)
  const hero = enter(guest, copies.LUANDOU2_COPYID)
  const zone = hero.assignedZone
  const foe = [...hero.zone!.heroes].find(other => other !== hero)!
  for (let life = 0; life < 3; life++) {
    foe.hp = foe.maxHp
    foe.hurt(foe.hp, hero)
  }
  guest.leave()
  world.clock.advance(5000)
  const again = new Guest(world, guest.role)
  again.arrive()
  expect(enter(again, copies.LUANDOU2_COPYID).assignedZone).toBe(zone)
  expect(again.hear(meleeReply).at(-1)!.self.score).toBeGreaterThanOrEqual(30)
})
