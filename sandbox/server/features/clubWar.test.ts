import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import * as messages from '../../../src/features/events/eventMessages'
import { SignType } from '../../../src/features/events/JiazuWarInfo'
import { jiazuWarRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { buffStates, items, skills } from '../../content/ids'
import { arenaPlaces } from '../../content/places'
import { Clock } from '../Clock'
import { clubOf, clubsOf } from '../clubs'
import { clubWarRecordsOf } from '../clubWarRecords'
import { Guest } from '../Guest'
import { type Mail, mailsOf } from '../mails'
import { addMoney } from '../money'
import type { Role } from '../Role'
import { addVeterans } from '../veterans'
import { World } from '../World'
import type { Hero } from '../world/Hero'
import { enrol, foundClub, leaveClub } from './clubs/membership'

const WAR = copies.JIAZUWAR_COPYID

let world: World
let veteran: Guest

const enter = (guest: Guest) => {
  guest.post(enterCopyRequest, { copyId: WAR, mission: 1 })
  guest.arrive()
  return guest.player.hero
}
const lastOf = <T>(told: T[]) => told.at(-1)!

beforeEach(() => {
  world = new World(new Clock(NOON))
  addVeterans(world)
  const role = [...world.roles.values()].find(({ self }) => self.nick === '云中鹤')!
  veteran = new Guest(world, role)
  veteran.arrive()
  world.calendar.skipToEvent(TimedEvent.clubWar)
})

test('a war can only be entered during its 15 minutes, by members of clubs that have signed up', () => {
  leaveClub(veteran.role)
  foundClub(veteran.role, '云中')
  expect(enter(veteran).zone?.copyId).toBe(0)
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  world.calendar.skipTo(world.clock.seconds + 901)
  veteran.hear(codes.SYS_MESS)
  expect(enter(veteran).zone?.copyId).toBe(0)
  expect(Buffer.from(veteran.hear(codes.SYS_MESS)[0]!.getBuffer()).toString()).toContain('21点')
  world.calendar.skipTo(world.clock.seconds + 2700)
  expect(enter(veteran).zone?.copyId).toBe(WAR)
  world.calendar.skipToEvent(TimedEvent.clubWar)
  veteran.arrive()
  expect(enter(veteran).zone?.copyId, 'on the next evening').toBe(0)
})

test('a new member can sign a large club up for the war and fight in it', () => {
  const guest = new Guest(world, world.addRole('客', 301, '客', 1, 60))
  guest.arrive()
  guest.ask(codes.CLUB_AUTO_JOIN)
  world.calendar.skipToEvent(TimedEvent.clubWarSigning)
  guest.ask(codes.JIAZU_WAR_SIGN)
  expect([...clubWarRecordsOf(world).signedUpClubs]).toEqual([clubOf(guest.role)])
  // The client shows a congratulation when it receives this reply, so the next login must not send it again.
  guest.leave()
  const again = new Guest(world, guest.role)
  expect(again.hear(messages.clubWarSigningReply)).toEqual([])
  world.calendar.skipToEvent(TimedEvent.clubWar)
  again.arrive()
  expect(enter(again).zone?.copyId).toBe(WAR)
})

test('a club with a bot as its leader can fight even if no player has signed it up', () => {
  expect(clubOf(veteran.role)!.isPlayer(clubOf(veteran.role)!.leader)).toBe(false)
  expect(enter(veteran).zone?.copyId).toBe(WAR)
  veteran.ask(codes.JIAZU_WAR_SIGNNUM)
  expect(lastOf(veteran.hear(messages.clubWarSigningReply))).toEqual({ signType: SignType.signed })
})

test('players hear that a bot has signed their club up when the sign-up hours end', () => {
  world.calendar.skipToEvent(TimedEvent.clubWarSigning)
  veteran.ask(codes.JIAZU_WAR_SIGNNUM)
  expect(lastOf(veteran.hear(messages.clubWarSigningReply))).toEqual({ signType: SignType.none })
  world.calendar.skipToEvent(TimedEvent.clubWar)
  expect(lastOf(veteran.hear(messages.clubWarSigningReply))).toEqual({ signType: SignType.signed })
})

test.each([
  ['joins', false],
  ['comes online', true],
])('a club that was too small can sign up for the war as soon as a fifth member %s', (_name, isMember) => {
  const [guest, friend] = ['客', '友'].map(nick => new Guest(world, world.addRole(nick, 301, nick, 1, 60)))
  const club = foundClub(guest!.role, '青竹')
  const strangers = world.bots.filter(({ role }) => !clubOf(role))
  for (const { role } of strangers.slice(0, 3)) enrol(role, club)
  if (isMember) enrol(friend!.role, club)
  friend!.leave()
  // The next signing is on the next day, when the friend has not been online.
  world.calendar.skipToEvent(TimedEvent.clubWar)
  world.calendar.skipToEvent(TimedEvent.clubWarSigning)
  guest!.ask(codes.JIAZU_WAR_SIGN)
  expect(lastOf(guest!.hear(messages.clubWarSigningReply))).toEqual({ signType: SignType.tooFew })
  if (isMember) new Guest(world, friend!.role)
  else enrol(friend!.role, club)
  expect(lastOf(guest!.hear(messages.clubWarSigningReply))).toEqual({ signType: SignType.none })
})

test('the sides of a war are equally large, and no player meets his own club as an enemy', () => {
  const club = clubOf(veteran.role)!
  clubWarRecordsOf(world).signedUpClubs.add(club)
  const hero = enter(veteran)
  for (const nick of ['甲', '乙', '丙', '丁']) {
    const foes = [...hero.zone!.heroes].filter(other => hero.zone!.isFoe(hero, other))
    expect([foes.length, hero.zone!.heroes.size]).toEqual([4, 8])
    expect(foes.map(({ role }) => clubOf(role))).not.toContain(club)
    const friend = new Guest(world, world.addRole(nick, 301, nick, 1, 60))
    friend.role.self.clubId = club.id
    friend.arrive()
    expect(enter(friend).zone).toBe(hero.zone)
  }
})

test('the club against which a player fights has members among his enemies', () => {
  const club = clubOf(veteran.role)!
  clubWarRecordsOf(world).signedUpClubs.add(club)
  const hero = enter(veteran)
  const foes = [...hero.zone!.heroes].filter(other => hero.zone!.isFoe(hero, other))
  world.calendar.skipTo(world.clock.seconds + 4600)
  const rival = clubWarRecordsOf(world).ranking.find(result => result.club !== club)!.club
  expect(foes.map(({ role }) => clubOf(role))).toContain(rival)
})

test.each([
  ['several other clubs have bots', 5],
  ['only one other club has a bot', 1],
  ['no other club has bots', 0],
])('a club never meets the same opponent twice in a row, also if %s', (_name, botCount) => {
  const club = clubOf(veteran.role)!
  const others = world.bots.map(({ role }) => role).filter(role => clubOf(role) && clubOf(role) !== club)
  for (const role of others.slice(botCount)) leaveClub(role)
  const opponents = Array.from({ length: 20 }, () => {
    enter(veteran)
    world.calendar.skipTo(world.clock.seconds + 4600)
    const { ranking } = clubWarRecordsOf(world)
    world.calendar.skipToEvent(TimedEvent.clubWar)
    veteran.arrive()
    return ranking.find(result => result.club !== club)!.club.name
  })
  expect(opponents.filter((name, i) => name === opponents[i - 1])).toEqual([])
})

test('bots that lose their club during a war fight on to its end', () => {
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  const { heroes } = enter(veteran).zone!
  for (const { role, player } of [...heroes]) if (!player) leaveClub(role)
  expect(heroes.size).toBe(8)
})

test('a club war ends on time, also if the server’s machine was asleep', () => {
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  const hero = enter(veteran)
  const { clock } = world
  world.passTime(300_000)
  clock.advance(599_000)
  expect(hero.assignedZone?.copyId).toBe(WAR)
  clock.advance(2000)
  expect(hero.assignedZone?.copyId).toBe(0)
})

test('a crystal earns points when it is brought home, and is lost when its carrier dies', () => {
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  const hero = enter(veteran)
  const zone = hero.zone!
  expect([zone.heroes.size, zone.sideOf(hero)]).toEqual([8, 1])
  const points = lastOf(veteran.hear(messages.clubWarPointsReply)).points
  expect(points.map(({ warState }) => warState)).toEqual([1, 2])
  const [crystal] = zone.plants.values()
  const take = () => zone.gathered.emit(hero, crystal!)

  hero.teleport(crystal!.pos)
  veteran.ask(codes.COLLECT_START, out => out.writeInt(crystal!.id))
  world.clock.advance(4000)
  veteran.ask(codes.PLAYER_COLLECT)
  // The next fighter can take a crystal at once.
  expect(crystal!.isRipe).toBe(true)
  expect(hero.buffIds).toContain(buffStates.carrier)
  expect(zone.skillsOf(hero).map(({ templateId }) => templateId)).toEqual([skills.heal.id, skills.haste.id])
  const rival = [...zone.heroes].find(other => zone.isFoe(hero, other))!
  hero.hurt(hero.hp, rival)
  expect(hero.buffIds).toEqual([])
  expect(lastOf(veteran.hear(messages.clubWarCrystalReply)).left).toBe(12)

  hero.hp = hero.maxHp
  take()
  hero.teleport(arenaPlaces.west)
  veteran.heard.length = 0
  veteran.ask(codes.JIAZU_WAR_SUBMIT)
  // This reply comes last, since it lets the client take the next crystal.
  const order = veteran.heard.map(({ code }) => code)
  expect(order.indexOf(codes.BUFF_STATE_UPDATE)).toBeLessThan(order.indexOf(codes.JIAZU_WAR_SUBMIT))
  expect(lastOf(veteran.hear(messages.clubWarReply))).toMatchObject({ selfScore: 10, selfRank: 1 })

  world.calendar.skipTo(world.clock.seconds + 4600)
  veteran.arrive()
  expect(lastOf(veteran.hear(copyResultReply)).result.value).toBe(1)
  const rank = clubWarRecordsOf(world).ranking.findIndex(({ club }) => club === clubOf(veteran.role)) + 1
  expect(clubWarRecordsOf(world).ranking[rank - 1]?.score).toBe(10)
  // Clubs that did not fight are not in the ranking.
  expect(clubWarRecordsOf(world).ranking).toHaveLength(2)
  const [own, mail] = mailsOf(veteran.role).slice(-2) as [Mail, Mail]
  expect(own.text).toContain('你在家族大战中获得第1名')
  expect(mail.text).toContain(`你的家族在家族大战中获得第${rank}名`)
  expect(mail.gifts.map(([id]) => id)).toContain(items.contribution)
})

test('a crystal stays there for the others if its carrier gathers a second one', () => {
  const hero = enter(veteran)
  for (const other of hero.zone!.heroes) if (other !== hero) other.comeHome()
  const [pile] = hero.zone!.plants.values()
  hero.teleport(pile!.pos)
  for (let i = 0; i < 2; i++) {
    veteran.ask(codes.COLLECT_START, out => out.writeInt(pile!.id))
    world.clock.advance(4000)
    veteran.ask(codes.PLAYER_COLLECT)
    expect([hero.buffIds, pile!.isRipe]).toEqual([[buffStates.carrier], true])
  }
})

test('the mail after a lost war does not name the better rank of an earlier war', () => {
  const club = clubOf(veteran.role)!
  clubWarRecordsOf(world).saveResults([{ club, score: 50, fighters: 4 }])
  const hero = enter(veteran)
  const rival = [...hero.zone!.heroes].find(other => hero.zone!.isFoe(hero, other))!
  hero.hurt(hero.hp, rival)
  world.calendar.skipTo(world.clock.seconds + 4600)
  expect(lastOf(mailsOf(veteran.role)).text).toContain('你的家族在家族大战中获得第2名')
  expect(clubWarRecordsOf(world).ranking[0]).toMatchObject({ club, score: 50 })
})

test('a player who brings crystals home finds another one until the war ends', () => {
  const hero = enter(veteran)
  const [pile] = hero.zone!.plants.values()
  const crystalCount = 100
  for (let i = 0; i < crystalCount; i++) {
    expect([...hero.zone!.plants.values()]).toEqual([pile])
    hero.zone!.gathered.emit(hero, pile!)
    hero.teleport(arenaPlaces.west)
    veteran.ask(codes.JIAZU_WAR_SUBMIT)
  }
  expect(lastOf(veteran.hear(messages.clubWarReply)).selfScore).toBe(10 * crystalCount)
})

test('a club whose players all leave a war early keeps the rank that it had before the war', () => {
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  const before = clubWarRecordsOf(world).ranking
  enter(veteran)
  veteran.ask(codes.COPY_EXIT)
  expect(clubWarRecordsOf(world).ranking).toEqual(before)
  world.calendar.skipTo(world.clock.seconds + 4600)
  expect(clubWarRecordsOf(world).ranking, 'after the end of the war').toEqual(before)
})

test('a failed purchase of a bonus raises the chance of the next, and leaving the war ends the bonus', () => {
  clubWarRecordsOf(world).signedUpClubs.add(clubOf(veteran.role)!)
  const hero = enter(veteran)
  addMoney(veteran.role, 'diamonds', 1000)
  const { attack } = hero
  const rates: number[] = []
  do {
    veteran.post(messages.encourageRequest, { kind: 1, place: 1 })
    rates.push(lastOf(veteran.hear(messages.encourageReply)).rate)
  } while (lastOf(rates) > 0)
  expect(rates).toEqual([...rates.slice(1).map((_, i) => 10 * (i + 1)), 0])
  expect(lastOf(veteran.hear(messages.encouragementsReply)).own[0]).toEqual({
    place: 1,
    level: 1,
    addRate: 0,
  })
  expect(hero.attack / attack).toBeCloseTo(1.1, 1)
  veteran.ask(codes.COPY_EXIT)
  expect(hero.attack).toBe(attack)
})

test('a bonus that a player buys does not make the enemy bots stronger', () => {
  const club = clubOf(veteran.role)!
  clubWarRecordsOf(world).signedUpClubs.add(club)
  enter(veteran)
  const guest = new Guest(world, world.addRole('甲', 301, '甲', 1, 50))
  guest.role.self.clubId = club.id
  addMoney(guest.role, 'diamonds', 1000)
  guest.arrive()
  const hero = enter(guest)
  const foe = [...hero.zone!.heroes].find(other => hero.zone!.isFoe(hero, other))!
  const measure = () => ({ ...foe.hpAndDefenceAgainst(hero), attack: foe.attackAgainst(hero) })
  const [before, { attack, maxHp }] = [measure(), hero]
  for (let i = 0; i < 20; i++) {
    for (const place of [1, 2, 3]) guest.post(messages.encourageRequest, { kind: 1, place })
  }
  expect([hero.attack > attack, hero.maxHp > maxHp]).toEqual([true, true])
  expect(measure()).toEqual(before)
})

test('when two clubs of players meet, each has its own bots beside it', () => {
  veteran.leave()
  const [hero, rival] = ['甲', '乙']
    .map((nick, i) => {
      const role = world.addRole(nick, 301, nick, 1, 60)
      const club = foundClub(role, `${nick}剑门`)
      clubWarRecordsOf(world).signedUpClubs.add(club)
      for (const bot of world.bots.slice(4 * i, 4 * i + 4)) {
        leaveClub(bot.role)
        enrol(bot.role, club)
      }
      const guest = new Guest(world, role)
      guest.arrive()
      return guest
    })
    .map(enter) as [Hero, Hero]
  const listClubs = (isFoe: boolean) =>
    [...hero.zone!.heroes]
      .filter(other => hero.zone!.isFoe(hero, other) === isFoe)
      .map(({ role }) => role.self.clubName)
  expect(listClubs(true)).toEqual(Array(4).fill(rival.role.self.clubName))
  expect(listClubs(false)).toEqual(Array(4).fill(hero.role.self.clubName))
})

test('a second club replaces an opponent that has only bots, a third club gets its own war', () => {
  const clubs = clubsOf(world).list()
  for (const club of clubs) clubWarRecordsOf(world).signedUpClubs.add(club)
  const hero = enter(veteran)
  const others = clubs.filter(club => club !== clubOf(veteran.role))
  const [foe, third] = others.slice(0, 2).map(({ id, name }) => {
    const guest = new Guest(world, world.addRole(name, 301, name, 1, 60))
    guest.role.self.clubId = id
    guest.arrive()
    return enter(guest)
  }) as [Hero, Hero]
  expect([foe.zone === hero.zone, hero.zone!.isFoe(hero, foe)]).toEqual([true, true])
  expect(third.zone).not.toBe(hero.zone)
  world.calendar.skipTo(world.clock.seconds + 4600)
  // The third club had an opponent of its own.
  const ranked = clubWarRecordsOf(world).ranking.map(({ club }) => club)
  expect(ranked).toHaveLength(4)
  expect(ranked).toEqual(expect.arrayContaining([clubOf(veteran.role), ...others.slice(0, 2)]))
  const ranks = [hero, foe, third].map(({ role }) => /你的家族.+名/.exec(lastOf(mailsOf(role)).text)?.[0])
  expect(new Set(ranks).size, 'each club has a rank of its own').toBe(3)
})

test.each([
  ['loses his connection', (guest: Guest) => guest.leave()],
  ['leaves and comes back', (guest: Guest) => guest.ask(codes.COPY_EXIT)],
])('a fighter of the second club who %s keeps his side when a third club comes', (_how, go) => {
  const fighters = ['甲', '乙', '丙'].map(nick => {
    const role = world.addRole(nick, 301, nick, 1, 60)
    clubWarRecordsOf(world).signedUpClubs.add(foundClub(role, `${nick}剑门`))
    return role
  })
  const join = (role: Role) => {
    const guest = new Guest(world, role)
    guest.arrive()
    return guest
  }
  const [one, two, three] = fighters as [Role, Role, Role]
  enter(join(one))
  const fighter = join(two)
  const { zone } = enter(fighter)
  go(fighter)
  expect(enter(join(three)).zone).not.toBe(zone)
  expect(enter(join(two)).zone).toBe(zone)
})

test('a club that is dissolved after its war disappears from the ranking', () => {
  const role = world.addRole('甲', 301, '甲', 1, 60)
  const club = foundClub(role, '甲剑门')
  for (const each of [club, clubOf(veteran.role)!]) clubWarRecordsOf(world).signedUpClubs.add(each)
  const other = new Guest(world, role)
  other.arrive()
  enter(veteran)
  enter(other)
  world.calendar.skipTo(world.clock.seconds + 4600)
  expect(clubWarRecordsOf(world).ranking).toHaveLength(2)
  other.ask(codes.CLUB_LEAVE)
  veteran.post(jiazuWarRankingRequest, { page: 1, count: 10 })
  expect(veteran.hear(codes.JIAZU_WAR_SIGNRANK)).toHaveLength(1)
  expect(clubWarRecordsOf(world).ranking.map(({ club }) => club)).toEqual([clubOf(veteran.role)])
})
