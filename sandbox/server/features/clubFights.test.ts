import { beforeEach, expect, test, vi } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import * as messages from '../../../src/features/club/clubMessages'
import { ClubBossState, ClubJob } from '../../../src/features/club/clubRecords'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { listMails } from '../../../tests/support/listMails'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { items } from '../../content/ids'
import { Clock, DAY } from '../Clock'
import { type Club, clubOf } from '../clubs'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { expeditionProgressOf, STAGE_COUNT } from './clubs/ExpeditionProgress'
import { enrol } from './clubs/membership'
import { copyBookOf, findCopy } from './copies/CopyBook'

const { CLUBBOSS_COPYID: BOSS, clubExpeditionCopyList: EXPEDITIONS } = copies

let world: World
let lin: Guest
let yun: Guest
let xia: Guest
let club: Club

const pass = (seconds: number) => world.clock.advance(seconds * 1000)
const enter = (guest: Guest, copyId: number) => {
  guest.post(enterCopyRequest, { copyId, mission: 1 })
  guest.arrive()
}
const zoneOf = ({ player }: Guest) => player.hero.assignedZone!
const bossOf = (guest: Guest) => [...zoneOf(guest).monsters.values()].find(({ isDead }) => !isDead)!
const strike = (guest: Guest, share = 1) => {
  const boss = bossOf(guest)
  boss.hurt(Math.ceil(boss.maxHp * share), guest.player.hero)
}
const tipsOf = (guest: Guest) => guest.hear(messages.joinTipReply).map(({ type }) => type)
const join = (guest: Guest) => {
  guest.post(messages.applyClubRequest, { clubId: club.id })
  lin.post(messages.answerApplicationRequest, { decision: 1, userId: guest.role.id, mode: 1 })
}
const joinStronger = () => {
  const strong = new Guest(world, world.addRole('凌', 301, '凌', 1, 90))
  strong.arrive()
  join(strong)
  return strong
}
/** Calls the bosses on the next day, when members who have just joined may fight, too, and waits for the first one. */
const callBosses = () => {
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  yun.ask(codes.CLUB_BOSS_STARTCOPY)
  pass(60)
}

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[lin, yun, xia] = ['林', '云', '霞'].map(nick => {
    const guest = new Guest(world, world.addRole(nick, 301, nick, 1, 50))
    guest.arrive()
    return guest
  }) as [Guest, Guest, Guest]
  addMoney(lin.role, 'diamonds', 1000)
  lin.post(messages.createClubRequest, { name: '青竹' })
  club = clubOf(lin.role)!
  club.addWealth(20_000)
  join(yun)
  lin.post(messages.changeJobRequest, { userId: yun.role.id, job: ClubJob.deputy })
})

test('a club can call its bosses once a day, and its fighters get a mail for each boss', () => {
  const call = (guest: Guest) => guest.ask(codes.CLUB_BOSS_STARTCOPY)
  call(yun)
  expect(yun.hear(messages.startBossReply)).toEqual([{ result: 1 }])
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  join(xia)
  const { wealth } = club
  for (let press = 0; press < 2; press++) call(yun)
  expect(club.wealth).toBe(wealth - 5000)
  // A member who has joined today is not called, and is told why he cannot enter.
  expect([lin, yun, xia].map(guest => guest.hear(messages.startBossReply).length)).toEqual([1, 1, 0])
  tipsOf(xia)
  enter(xia, BOSS)
  expect([tipsOf(xia), zoneOf(xia).copyId]).toEqual([[messages.JoinTip.joinedToday], 0])

  for (const guest of [lin, yun]) enter(guest, BOSS)
  expect(zoneOf(lin)).toBe(zoneOf(yun))
  pass(60)
  const known = lin.hear(messages.clubBossReply).at(-1)
  expect(known).toMatchObject({ clubBossState: ClubBossState.running, clubBossTime: world.clock.seconds })
  strike(lin, 0.6)
  // The boss keeps its wounds while nobody is there.
  for (const guest of [lin, yun]) guest.ask(codes.COPY_EXIT)
  for (const guest of [lin, yun]) guest.arrive()
  enter(yun, BOSS)
  expect(bossOf(yun).hp / bossOf(yun).maxHp).toBeCloseTo(0.4)
  enter(lin, BOSS)
  strike(yun)
  pass(1)
  const ranking = yun.hear(messages.clubBossRankingReply).at(-1)!
  expect(ranking.damageRankList.map(({ nick }) => nick)).toEqual(['林', '云'])
  for (let boss = 0; boss < 2; boss++) {
    expect(bossOf(yun)).toBeUndefined()
    pass(10)
    strike(yun)
  }
  expect(yun.hear(codes.COPY_FINISH)).toHaveLength(1)
  expect(yun.hear(messages.clubBossReply).at(-1)!.clubBossState).toBe(ClubBossState.over)
  expect([lin, yun, xia].map(({ role }) => listMails(role).length)).toEqual([1, 3, 0])
  pass(20)
  expect(zoneOf(yun).copyId).toBe(0)
})

test('absent members do not make a club boss stronger', () => {
  const meet = () => {
    world.calendar.skipTo(world.clock.seconds + DAY + 1)
    lin.ask(codes.CLUB_BOSS_STARTCOPY)
    enter(lin, BOSS)
    pass(60)
    return bossOf(lin).maxHp
  }
  const besideFriend = meet()
  pass(15 * 60)
  lin.arrive()
  yun.leave()
  expect(meet()).toBe(besideFriend)
})

test('the bosses cannot be called while only members who joined today are online', () => {
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  join(xia)
  lin.post(messages.changeJobRequest, { userId: xia.role.id, job: ClubJob.deputy })
  for (const guest of [lin, yun]) guest.leave()
  const { wealth } = club
  tipsOf(xia)
  xia.ask(codes.CLUB_BOSS_STARTCOPY)
  expect([tipsOf(xia), club.wealth]).toEqual([[messages.JoinTip.joinedToday], wealth])
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  xia.ask(codes.CLUB_BOSS_STARTCOPY)
  expect(xia.hear(messages.startBossReply)).toEqual([{ result: 0 }])
})

test.each([
  ['comes after a stronger one has left', false],
  ['fights on after a stronger one has left', true],
])('a club boss has fewer hit points for a member who %s', (_name, isThere) => {
  const strong = joinStronger()
  callBosses()
  enter(strong, BOSS)
  strike(strong, 0.5)
  const { hp } = bossOf(strong)
  if (isThere) enter(yun, BOSS)
  strong.ask(codes.COPY_EXIT)
  if (!isThere) enter(yun, BOSS)
  expect(bossOf(yun).hp).toBeLessThan(0.7 * hp)
  // The share of the hit points stays the same, so the bar does not jump.
  expect(bossOf(yun).hp / bossOf(yun).maxHp).toBeCloseTo(0.5)
})

test('a club’s boss fight ends with the client’s countdown, also if the server’s machine was asleep', () => {
  callBosses()
  enter(yun, BOSS)
  world.passTime(300_000)
  const { clubBossTime } = yun.hear(messages.clubBossReply).at(-1)!
  pass(clubBossTime + 15 * 60 - world.clock.seconds - 1)
  expect(zoneOf(yun).copyId).toBe(BOSS)
  pass(2)
  expect(zoneOf(yun).copyId).toBe(0)
})

test('a club boss gains no hit points when the weaker of two members leaves', () => {
  const strong = joinStronger()
  callBosses()
  for (const guest of [yun, strong]) enter(guest, BOSS)
  const { maxHp } = bossOf(strong)
  yun.ask(codes.COPY_EXIT)
  expect(bossOf(strong).maxHp).toBe(maxHp)
})

test('a member does not need longer to beat a club boss when a much stronger member joins him', () => {
  const { veteran } = addVeterans(world)
  const strong = new Guest(world, veteran)
  strong.arrive()
  club = clubOf(veteran)!
  enrol(xia.role, club)
  const meet = (...guests: Guest[]) => {
    world.calendar.skipTo(world.clock.seconds + DAY + 1)
    strong.ask(codes.CLUB_BOSS_STARTCOPY)
    for (const guest of guests) enter(guest, BOSS)
    const strength = [...zoneOf(xia).heroes].reduce((sum, { attack }) => sum + attack, 0)
    pass(60)
    const { maxHp } = bossOf(xia)
    pass(15 * 60)
    for (const guest of guests) guest.arrive()
    return maxHp / strength
  }
  const alone = meet(xia)
  expect(meet(xia, strong) / alone).toBeCloseTo(1, 0)
})

test('club bosses leave after 15 minutes, and an expelled member has to leave them at once', () => {
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  yun.ask(codes.CLUB_BOSS_STARTCOPY)
  for (const guest of [lin, yun]) enter(guest, BOSS)
  lin.post(messages.expelRequest, { userId: yun.role.id })
  expect([zoneOf(yun).copyId, zoneOf(lin).copyId]).toEqual([0, BOSS])
  pass(60 + 15 * 60)
  expect(zoneOf(lin).copyId).toBe(0)
  expect(lin.hear(messages.clubBossReply).at(-1)!.clubBossState).toBe(ClubBossState.over)
  expect(listMails(lin.role)).toHaveLength(0)
})

test('a player gets a mail when he is expelled or his club is dissolved, also if he is offline', () => {
  const tip = vi.spyOn(yun.player, 'tip')
  join(xia)
  xia.leave()
  for (const { role } of [yun, xia]) lin.post(messages.expelRequest, { userId: role.id })
  expect(tip).toHaveBeenLastCalledWith('你已被请出家族「青竹」')
  for (const { role } of [yun, xia])
    expect(mailsOf(role).map(({ text }) => text)).toEqual(['你已被请出家族「青竹」'])
  lin.leave()
  club.addWealth(-40_000)
  world.calendar.skipTo(world.clock.seconds + DAY)
  expect(mailsOf(lin.role)[0]!.text).toContain('「青竹」因负债过多')
})

test('members on an expedition fight the same boss, and the whole club sees its wounds', () => {
  join(xia)
  // Members may ask for any of the five copies, but always enter the one with the club's present boss.
  enter(lin, EXPEDITIONS[2]!)
  enter(yun, EXPEDITIONS[0]!)
  expect([zoneOf(lin).copyId, zoneOf(yun)]).toEqual([EXPEDITIONS[0], zoneOf(lin)])
  strike(lin, 0.25)
  xia.hear(messages.expeditionReply)
  pass(1)
  const { recommendCombat: life } = expeditionProgressOf(club).missions[0]!
  expect(xia.hear(messages.expeditionReply)).toMatchObject([{ damage: life / 4 }])
  strike(yun)
  const [first, second] = expeditionProgressOf(club).missions
  expect(xia.hear(messages.expeditionReply).at(-1)).toMatchObject({ missionId: second!.id, damage: life })
  // A member who comes too late loses no entry.
  enter(xia, EXPEDITIONS[0]!)
  xia.ask(codes.COPY_EXIT)
  expect([yun, xia].map(({ role }) => copyBookOf(role).get(EXPEDITIONS[0]!).currentEnterCount)).toEqual([
    1, 0,
  ])
  for (const guest of [lin, yun]) guest.ask(codes.COPY_EXIT)
  yun.arrive()
  const { result } = yun.hear(copyResultReply)[0]!
  expect(result).toMatchObject({ stage: 300, value: 7500 })
  expect(result.gains).toHaveLength(first!.firstAwards.length)
  const [, won = 0] = first!.firstAwards.find(([id]) => id === items.contribution)!
  expect(countMoney(yun.role, 'contribution')).toBe(300 + won)
})

test.each([
  ['the last club boss', BOSS, 3],
  ['the boss of an expedition', EXPEDITIONS[0]!, 1],
])('a member who lies dead when %s falls pays nothing to revive', (_name, copyId, bossCount) => {
  if (copyId === BOSS) callBosses()
  for (const guest of [lin, yun]) enter(guest, copyId)
  const { hero } = yun.player
  addMoney(yun.role, 'diamonds', 10)
  for (let i = 0; i < bossCount; i++) {
    if (i > 0) pass(10)
    hero.hurt(hero.hp, bossOf(yun))
    strike(lin)
  }
  yun.ask(codes.PLAYER_RELIVE, out => out.writeByte(2))
  expect([hero.isDead, countMoney(yun.role, 'diamonds')]).toEqual([false, 10])
})

test('a new member is told how far the expedition has come', () => {
  expeditionProgressOf(club).finishStage()
  join(xia)
  const [, second] = findCopy(EXPEDITIONS[0]!).missionIds
  expect(xia.hear(messages.expeditionReply).at(-1)).toMatchObject({ missionId: second })
})

test('an officer can start the next expedition when the ninth boss is dead and all fighters have left', () => {
  const progress = expeditionProgressOf(club)
  for (let stage = 0; stage < 8; stage++) progress.finishStage()
  const reset = (guest: Guest, i: number) => {
    guest.post(messages.resetExpeditionRequest, { copyId: EXPEDITIONS[i]! })
    return guest.hear(messages.expeditionResetReply).map(({ result }) => result)
  }
  enter(yun, EXPEDITIONS[0]!)
  expect(reset(lin, 0)).toEqual([])
  strike(yun)
  const pastTheLast = progress.missions.at(-1)!.id + 1
  expect(lin.hear(messages.expeditionReply).at(-1)!.missionId).toBe(pastTheLast)
  expect(mailsOf(yun.role)).toHaveLength(1)
  for (const { person } of club.members) person.self.combat = 1_000_000
  expect(reset(lin, 1)).toEqual([2])
  pass(10)
  yun.arrive()
  // The club is too weak for this difficulty.
  expect(reset(lin, 3)).toEqual([])
  const { wealth } = club
  expect([reset(lin, 1), reset(lin, 1)]).toEqual([[0], []])
  expect(club.wealth).toBe(wealth - 6000)
  expect(yun.hear(messages.expeditionReply).at(-1)).toMatchObject({ copyId: EXPEDITIONS[1], damage: 0 })
  const resetAgain = () => {
    while (progress.stage < STAGE_COUNT) progress.finishStage()
    return reset(lin, 1)
  }
  expect([resetAgain(), resetAgain()], 'twice a day').toEqual([[0], []])
  world.calendar.skipTo(world.calendar.midnight() + DAY)
  expect(resetAgain()).toEqual([0])
})
