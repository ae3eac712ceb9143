import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { RankAwardTemplateInfo, RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { takeTreasureHuntAwardRequest } from '../../../src/features/copy/damageAwards'
import {
  illusionBoxReply,
  illusionBoxRequest,
  illusionDrawReply,
  illusionDrawRequest,
  illusionMatchReply,
  illusionReply,
  MatchState,
  meleeReply,
  merchantsReply,
  treasureHuntReply,
  warGodsAwardRequest,
  warGodsEnterRequest,
  warGodsLayerReply,
  warGodsTrialReply,
} from '../../../src/features/events/eventMessages'
import { LuanDou2Info } from '../../../src/features/events/LuanDou2Info'
import { listMails } from '../../../tests/support/listMails'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { items } from '../../content/ids'
import { inFrontOf, roadPlaces } from '../../content/places'
import { Clock } from '../Clock'
import { lastRun, saveRun } from '../eventRuns'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import { findRecord } from '../RunRecord'
import { rowsOf } from '../rows'
import { addVeterans } from '../veterans'
import { World } from '../World'
import type { Hero } from '../world/Hero'
import type { Monster } from '../world/Monster'
import { distance } from '../world/space'
import type { Zone } from '../world/Zone'
import type { EventInstance } from './events/EventInstance'

let world: World

const join = (nick: string) => {
  const guest = new Guest(world, world.addRole(nick, 301, nick, 1, 50))
  guest.arrive()
  return guest
}
/** Enters an event. Where players wait for a match, they are led in after some seconds. */
const enter = (guest: Guest, copyId: number) => {
  guest.post(enterCopyRequest, { copyId, mission: 1 })
  world.clock.advanceTo(world.clock.time + 5000)
  guest.arrive()
  return guest.player.hero
}
const end = (event: number) => world.calendar.skipTo(world.calendar.findOpenEvent(event)!.to + 1)

beforeEach(() => {
  world = new World(new Clock(NOON))
})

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
  const pass = () => world.clock.advanceTo(world.clock.time + 5000)
  pass()
  expect(listWounded()).toEqual([])
  hero.teleport(roadPlaces.ford)
  pass()
  expect(listWounded()).toEqual([hero])
})

test('the map of an event stays open until the event ends', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.merchants)
  const { zone } = enter(guest, copies.TGPS_COPYID)
  expect(zone).toMatchObject({ endsAt: world.calendar.findOpenEvent(TimedEvent.merchants)!.to })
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

test.each([
  ['the palace of illusions', TimedEvent.illusion, codes.TGHJ_MATCH],
  ['the war of kings', TimedEvent.kings, codes.WAR_OF_KINGS_MATCH],
])('a match for %s that is found after the end of the event is refused', (_name, event, code) => {
  const guest = join('甲')
  world.calendar.skipToEvent(event)
  world.calendar.skipTo(world.calendar.findOpenEvent(event)!.to - 1)
  guest.ask(code)
  world.clock.advanceTo(world.clock.time + 5000)
  expect(guest.player.hero.assignedZone?.copyId).toBe(0)
  expect(guest.hear(codes.COPY_ENTER).map(payload => payload.readInt())).toEqual([7])
})

test('a duel that ends after the war of kings still counts for the awards of its ranking', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.kings)
  for (const guest of [one, other]) guest.ask(codes.WAR_OF_KINGS_MATCH)
  world.clock.advanceTo(world.clock.time + 5000)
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
  world.clock.advanceTo(world.clock.time + 5000)
  expect(mailsOf(other.role)).toHaveLength(1)
})

test('a player who dies while he waits for a match stays in the match queue', () => {
  const guest = join('甲')
  const { hero } = guest.player
  world.calendar.skipToEvent(TimedEvent.illusion)
  guest.ask(codes.TGHJ_MATCH)
  hero.hp = 0
  world.clock.advanceTo(world.clock.time + 5000)
  expect(hero.assignedZone?.copyId).toBe(0)
  hero.hp = hero.maxHp
  world.clock.advanceTo(world.clock.time + 5000)
  expect(hero.assignedZone?.copyId).toBe(copies.TGHJ_COPYID)
})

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
  world.clock.advanceTo(world.clock.time + 5000)
  hero.teleport(inFrontOf(beast.home))
  world.clock.advanceTo(world.clock.time + 60_000)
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
    world.clock.advanceTo(world.clock.time + 6000)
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
  world.clock.advanceTo(world.clock.time + 6000)
  expect(findBoss().maxHp).toBeLessThan(first.maxHp / 2)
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
  world.clock.advanceTo(world.clock.time + 20_000)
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
  world.clock.advanceTo(world.clock.time + 20_000)
  const again = new Guest(world, weak.role)
  again.arrive()
  expect(enter(again, copies.ZUOYAO_COPYID).zone!.monsters).toBe(monsters)
  expect(Math.max(...[...monsters.values()].map(({ maxHp }) => maxHp))).toBe(life)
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

test.each([
  ['has killed a beast', ['甲']],
  ['has left a beast to his friend', ['甲', '乙']],
])('a player who %s and repeats the treasure hunt gets only what he picks up', (...row) => {
  const guests = row[1].map(join)
  const [guest, last] = [guests[0], guests.at(-1)!]
  world.calendar.skipToEvent(TimedEvent.treasureHunt)
  const hunt = (hunter: Guest) => {
    hunter.ask(codes.COPY_XUNBAO_MATCH)
    world.clock.advanceTo(world.clock.time + 5000)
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

test('a player who leaves the palace of illusions right after going up is rewarded at the end', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.illusion)
  const hero = enter(guest, copies.TGHJ_COPYID)
  for (const phantom of [...hero.zone!.monsters.values()].slice(0, 4)) phantom.hurt(phantom.hp, hero)
  guest.ask(codes.TGHJ_NEXT_FLOOR)
  guest.arrive()
  guest.ask(codes.COPY_EXIT)
  guest.leave()
  end(TimedEvent.illusion)
  expect(mailsOf(guest.role)).toHaveLength(1)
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
  world.clock.advanceTo(world.clock.time + 5000)
  expect(zone.heroes.size).toBe(2)
  loser.leave()
  world.clock.advanceTo(world.clock.time + 50_000)
  expect(hero.zone === zone).toBe(true)
  world.clock.advanceTo(world.clock.time + 15_000)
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
  world.clock.advanceTo(world.clock.time + 5000)
  winner.leave()
  rival.comeHome()
  world.clock.advanceTo(world.clock.time + 70_000)
  const again = new Guest(world, winner.role)
  again.arrive()
  expect(enter(again, copies.LUANDOU2_COPYID).zone!.heroes.size).toBe(1)
  world.clock.advanceTo(world.clock.time + 65_000)
  expect(mailsOf(winner.role)).toHaveLength(1)
})

test('a player whose opponent does not arrive wins the duel after a minute', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.kings)
  for (const guest of [one, other]) guest.ask(codes.WAR_OF_KINGS_MATCH)
  world.clock.advanceTo(world.clock.time + 5000)
  // The other player's phone never loads the arena.
  other.arrive()
  world.clock.advanceTo(world.clock.time + 65_000)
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
    world.clock.advanceTo(world.clock.time + 10_000)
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
  world.clock.advanceTo(world.clock.time + 5000)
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
  world.clock.advanceTo(world.clock.time + 5000)
  const again = new Guest(world, guest.role)
  again.arrive()
  expect(enter(again, copies.LUANDOU2_COPYID).assignedZone).toBe(zone)
  expect(again.hear(meleeReply).at(-1)!.self.score).toBeGreaterThanOrEqual(30)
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

const rise = (guest: Guest) => {
  guest.post(warGodsEnterRequest, { awardId: 0, layer: 4 })
  guest.arrive()
  return guest.player.hero.zone!
}
/** Opens all three boxes of the trial. */
const passTrial = (guest: Guest) => {
  const hero = enter(guest, copies.WUSHEN_COPYID)
  const trial = hero.zone!
  const [guard] = trial.monsters.values()
  for (let orders = 0; orders < 12; orders++) {
    expect(rise(guest)).toBe(trial)
    guard.respawn()
    guard.hurt(guard.hp, hero)
  }
  const boxes = rowsOf(RankAwardTemplateInfo).filter(({ type }) => type === RankAwardType.warGodsTrial)
  // The boxes of other immortal ranks are refused.
  for (const { id } of boxes) guest.post(warGodsAwardRequest, { awardId: id, layer: 4 })
  expect(guest.hear(warGodsTrialReply).at(-1)?.awardIds).toHaveLength(3)
}

test('three opened boxes unlock the upper layers of the war of gods, where leaving costs all swords', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  const { hero } = guest.player

  // Until now nobody was in the layers above the trial.
  world.clock.advanceTo(world.clock.time + 130_000)
  const heaven = rise(guest)
  expect([heaven.map.mapId, heaven.plants.size]).toEqual([9105, 4])
  const { size } = heaven.plants
  const [sword] = heaven.plants.values()
  heaven.gathered.emit(hero, sword)
  expect([guest.hear(warGodsLayerReply).at(-1)?.self.score, heaven.plants.size]).toEqual([1, size - 1])
  guest.ask(codes.COPY_EXIT)
  expect(heaven.plants.size).toBe(size)
  guest.arrive()
  enter(guest, copies.WUSHEN_COPYID)
  expect(guest.hear(warGodsTrialReply).at(-1)?.selfHurt).toBe(12)
})

test('a player who was wounded in the trial enters the layers of the war of gods with full HP', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  const { hero } = guest.player
  hero.hp = 1
  expect(rise(guest).map.mapId).toBe(9105)
  expect(hero.hp).toBe(hero.maxHp)
})

test('in the war of gods, opened boxes stay opened when the player’s immortal rank rises', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  passTrial(guest)
  rise(guest)
  guest.leave()
  const stage = Math.max(1, guest.role.self.xianwei) + 1
  guest.role.self.xianwei = stage
  const back = new Guest(world, guest.role)
  back.arrive()
  enter(back, copies.WUSHEN_COPYID)
  back.post(warGodsEnterRequest, { awardId: 0, layer: 1 })
  back.arrive()
  const copper = countMoney(guest.role, 'copper')
  const boxes = rowsOf(RankAwardTemplateInfo).filter(
    row => row.type === RankAwardType.warGodsTrial && row.stage === stage,
  )
  for (const { id } of boxes) back.post(warGodsAwardRequest, { awardId: id, layer: 4 })
  expect(back.hear(warGodsTrialReply).at(-1)?.awardIds).toEqual(boxes.map(({ id }) => id))
  expect(countMoney(guest.role, 'copper')).toBe(copper)
})

test('a lost connection in the war of gods costs neither the swords nor the first rank', () => {
  const [guest, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.warGods)
  for (const each of [guest, other]) passTrial(each)
  const heaven = rise(guest)
  expect(rise(other)).toBe(heaven)
  for (const sword of [...heaven.plants.values()].slice(0, 3)) heaven.gathered.emit(guest.player.hero, sword)
  const { size } = heaven.plants
  other.hear(warGodsLayerReply)
  guest.leave()
  const { players } = other.hear(warGodsLayerReply).at(-1)!
  expect(players.find(({ userId }) => userId === guest.role.id)?.online).toBe(0)
  expect(heaven.plants.size).toBe(size)

  const back = new Guest(world, guest.role)
  back.arrive()
  expect(enter(back, copies.WUSHEN_COPYID).zone).toBe(heaven)
  expect(back.hear(warGodsLayerReply).at(-1)?.self).toMatchObject({ rank: 1, score: 3 })
  back.leave()
  end(TimedEvent.warGods)
  expect(mailsOf(guest.role).some(({ text }) => text.includes('第1名'))).toBe(true)
  expect(lastRun(world, copies.WUSHEN_COPYID)[0]).toMatchObject({ role: guest.role, layer: 4 })
})

test('the ranking of the war of gods lists the players of all three layers, but nobody from the trial', () => {
  const guest = join('甲')
  saveRun(world, copies.WUSHEN_COPYID, [{ role: guest.role, rank: 1, score: 9, layer: 4 }])
  world.calendar.skipToEvent(TimedEvent.warGods)
  const hero = enter(guest, copies.WUSHEN_COPYID)
  const [guard] = hero.zone!.monsters.values()
  for (let orders = 0; orders < 12; orders++) {
    guard.hurt(guard.hp, hero)
    guard.respawn()
  }
  end(TimedEvent.warGods)
  expect(world.zones.instances.size, 'nobody fights on').toBe(0)
  const run = lastRun(world, copies.WUSHEN_COPYID)
  expect([...new Set(run.map(({ layer }) => layer))]).toEqual([4, 3, 2])
  expect(run.map(({ role }) => role)).not.toContain(guest.role)
  // The client celebrates the first three ranks. The best player of the trial must not get one of them.
  guest.arrive()
  expect(guest.hear(copyResultReply)[0]?.result).toMatchObject({ stage: 1, value: 19 })
})

test('each player is alone in his trial of the war of gods, also when he comes back', () => {
  const [one, other] = [join('甲'), join('乙')]
  world.calendar.skipToEvent(TimedEvent.warGods)
  const [trial, otherTrial] = [one, other].map(guest => enter(guest, copies.WUSHEN_COPYID).zone!) as [
    Zone,
    Zone,
  ]
  expect([trial.heroes.size, otherTrial.heroes.size]).toEqual([1, 1])
  other.leave()
  const back = new Guest(world, other.role)
  back.arrive()
  expect(enter(back, copies.WUSHEN_COPYID).zone).toBe(otherTrial)
})

test('the bots in a higher layer of the war of gods are stronger than those below', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.warGods)
  enter(guest, copies.WUSHEN_COPYID)
  end(TimedEvent.warGods)
  const strengthsOf = (layer: number) =>
    lastRun(world, copies.WUSHEN_COPYID)
      .filter(result => result.layer === layer)
      .map(({ role }) => role.self.combat)
  const [men, earth, heaven] = [2, 3, 4].map(strengthsOf) as [number[], number[], number[]]
  expect(Math.min(...heaven)).toBeGreaterThan(Math.max(...earth))
  expect(Math.min(...earth)).toBeGreaterThan(Math.max(...men))
})

test('the palace of illusions has five floors, and its golden box opens on the last one', () => {
  const guest = join('甲')
  world.calendar.skipToEvent(TimedEvent.illusion)
  guest.ask(codes.TGHJ_MATCH)
  expect(guest.hear(illusionMatchReply)).toEqual([{ result: MatchState.searching }])
  world.clock.advanceTo(world.clock.time + 5000)
  expect(guest.hear(illusionMatchReply)).toEqual([{ result: MatchState.over }])
  const { hero } = guest.player
  const floors: number[] = []
  for (;;) {
    guest.arrive()
    floors.push(guest.hear(illusionReply).at(-1)!.floor)
    const [phantom] = hero.zone!.monsters.values()
    for (let i = 0; i < 10; i++) {
      phantom.hurt(phantom.hp, hero)
      phantom.respawn()
    }
    // The player is told only once that he can go up.
    if (guest.hear(codes.TGHJ_NEXT_FLOOR).length !== 1) break
    guest.post(illusionBoxRequest, { type: 2 })
    expect(guest.hear(illusionBoxReply)).toEqual([])
    guest.ask(codes.TGHJ_NEXT_FLOOR)
  }
  expect(floors).toEqual([1, 2, 3, 4, 5])
  guest.post(illusionBoxRequest, { type: 2 })
  const [{ items: rewards }] = guest.hear(illusionBoxReply)
  expect(rewards).toHaveLength(10)
  // The player has neither keys nor diamonds.
  const { inventory } = guest.role
  for (const key of [items.palaceKey, items.palaceGoldKey])
    inventory.removeByTemplate(key, inventory.count(key))
  guest.post(illusionDrawRequest, { type: 2 })
  expect(guest.hear(illusionDrawReply)).toEqual([{ type: 2, place: 0 }])
  // With a key he gets a reward, which the result lists again.
  inventory.add([[items.palaceGoldKey, 1]])
  guest.post(illusionDrawRequest, { type: 2 })
  const [{ place }] = guest.hear(illusionDrawReply)
  const { id, count } = rewards[place - 1]
  end(TimedEvent.illusion)
  guest.arrive()
  expect(guest.hear(copyResultReply)[0].result.gains).toContainEqual({ templateId: id, count })
})
