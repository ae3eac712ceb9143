import { beforeEach, expect, test, vi } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import * as messages from '../../../src/features/club/clubMessages'
import { ClubBossState, ClubJob } from '../../../src/features/club/clubRecords'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { copyResultReply } from '../../../src/features/copy/copyResults'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { items } from '../../content/ids'
import { Clock } from '../Clock'
import { type Club, clubOf, DAY } from '../clubs'
import { Guest } from '../Guest'
import { lettersOf } from '../letters'
import { addMoney, countMoney } from '../money'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { marchOf, STAGES } from './clubs/March'
import { enrol } from './clubs/membership'
import { bookOf, findCopy } from './copies/CopyBook'

const { CLUBBOSS_COPYID: BOSS, clubExpeditionCopyList: EXPEDITIONS } = copies

let world: World
let lin: Guest
let yun: Guest
let xia: Guest
let club: Club

const pass = (seconds: number) => world.clock.advanceTo(world.clock.time + seconds * 1000)
const enter = (guest: Guest, copyId: number) => {
  guest.post(enterCopyRequest, { copyId, mission: 1 })
  guest.arrive()
}
const placeOf = ({ player }: Guest) => player.hero.ownZone!
const bossOf = (guest: Guest) => [...placeOf(guest).monsters.values()].find(({ isDead }) => !isDead)!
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
/** Tomorrow, when those who have just joined may fight, too. The first one stands there. */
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
  club.gain(20_000)
  join(yun)
  lin.post(messages.changeJobRequest, { userId: yun.role.id, job: ClubJob.deputy })
})

test('a club calls its bosses once a day, and whoever strikes them has a letter for each', () => {
  const call = (guest: Guest) => guest.ask(codes.CLUB_BOSS_STARTCOPY)
  call(yun)
  expect(yun.hear(messages.startBossReply)).toEqual([{ result: 1 }])
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  join(xia)
  const { wealth } = club
  for (let press = 0; press < 2; press++) call(yun)
  expect(club.wealth).toBe(wealth - 5000)
  // Who joined today is not asked, and hears why.
  expect([lin, yun, xia].map(guest => guest.hear(messages.startBossReply).length)).toEqual([1, 1, 0])
  tipsOf(xia)
  enter(xia, BOSS)
  expect([tipsOf(xia), placeOf(xia).copyId]).toEqual([[messages.JoinTip.joinedToday], 0])

  for (const guest of [lin, yun]) enter(guest, BOSS)
  expect(placeOf(lin)).toBe(placeOf(yun))
  pass(60)
  const known = lin.hear(messages.clubBossReply).at(-1)
  expect(known).toMatchObject({ clubBossState: ClubBossState.running, clubBossTime: world.clock.seconds })
  strike(lin, 0.6)
  // He is found as he was left.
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
  expect([lin, yun, xia].map(({ role }) => lettersOf(role).length)).toEqual([1, 3, 0])
  pass(20)
  expect(placeOf(yun).copyId).toBe(0)
})

test('whoever comes to the bosses bears nothing for members who stay away', () => {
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

test('nobody calls the bosses on a day on which all who are there are new', () => {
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
  ['comes to his club’s boss when a stronger one has gone', false],
  ['fights his club’s boss on without a stronger one', true],
])('who %s has as much of him left as befits him', (_name, isThere) => {
  const strong = joinStronger()
  callBosses()
  enter(strong, BOSS)
  strike(strong, 0.5)
  const { hp } = bossOf(strong)
  if (isThere) enter(yun, BOSS)
  strong.ask(codes.COPY_EXIT)
  if (!isThere) enter(yun, BOSS)
  expect(bossOf(yun).hp).toBeLessThan(0.7 * hp)
  // No bar leaps for those who come and go.
  expect(bossOf(yun).hp / bossOf(yun).maxHp).toBeCloseTo(0.5)
})

test('a club fights its bosses until its clock stands at 0, also when the machine has napped', () => {
  callBosses()
  enter(yun, BOSS)
  world.pass(300_000)
  const { clubBossTime } = yun.hear(messages.clubBossReply).at(-1)!
  pass(clubBossTime + 15 * 60 - world.clock.seconds - 1)
  expect(placeOf(yun).copyId).toBe(BOSS)
  pass(2)
  expect(placeOf(yun).copyId).toBe(0)
})

test('no boss grows when a weaker one leaves him to a stronger friend', () => {
  const strong = joinStronger()
  callBosses()
  for (const guest of [yun, strong]) enter(guest, BOSS)
  const { maxHp } = bossOf(strong)
  yun.ask(codes.COPY_EXIT)
  expect(bossOf(strong).maxHp).toBe(maxHp)
})

test('a boss keeps a member with his wayfarers busy for as long as before, when a much stronger friend follows him', () => {
  const { crane } = addVeterans(world)
  const strong = new Guest(world, crane)
  strong.arrive()
  club = clubOf(crane)!
  enrol(xia.role, club)
  const meet = (...guests: Guest[]) => {
    world.calendar.skipTo(world.clock.seconds + DAY + 1)
    strong.ask(codes.CLUB_BOSS_STARTCOPY)
    for (const guest of guests) enter(guest, BOSS)
    const strength = [...placeOf(xia).heroes].reduce((sum, { attack }) => sum + attack, 0)
    pass(60)
    const { maxHp } = bossOf(xia)
    pass(15 * 60)
    for (const guest of guests) guest.arrive()
    return maxHp / strength
  }
  const alone = meet(xia)
  expect(meet(xia, strong) / alone).toBeCloseTo(1, 0)
})

test('after a quarter of an hour the bosses go, whoever lives, and whoever loses his club goes at once', () => {
  world.calendar.skipTo(world.clock.seconds + DAY + 1)
  yun.ask(codes.CLUB_BOSS_STARTCOPY)
  for (const guest of [lin, yun]) enter(guest, BOSS)
  lin.post(messages.expelRequest, { userId: yun.role.id })
  expect([placeOf(yun).copyId, placeOf(lin).copyId]).toEqual([0, BOSS])
  pass(60 + 15 * 60)
  expect(placeOf(lin).copyId).toBe(0)
  expect(lin.hear(messages.clubBossReply).at(-1)!.clubBossState).toBe(ClubBossState.over)
  expect(lettersOf(lin.role)).toHaveLength(0)
})

test('who is thrown out of his club, or survives it, reads of it, by letter when he is away', () => {
  const tip = vi.spyOn(yun.player, 'tip')
  join(xia)
  xia.leave()
  for (const { role } of [yun, xia]) lin.post(messages.expelRequest, { userId: role.id })
  expect(tip).toHaveBeenLastCalledWith('你已被请出家族「青竹」')
  expect(lettersOf(xia.role).map(({ text }) => text)).toEqual(['你已被请出家族「青竹」'])
  lin.leave()
  club.gain(-40_000)
  world.calendar.skipTo(world.clock.seconds + DAY)
  expect(lettersOf(lin.role)[0]!.text).toContain('「青竹」因负债过多')
})

test('members strike one boss of the expedition, and the others see him weaken', () => {
  join(xia)
  // Whatever is asked for, they meet the one to whom the club has come.
  enter(lin, EXPEDITIONS[2]!)
  enter(yun, EXPEDITIONS[0]!)
  expect([placeOf(lin).copyId, placeOf(yun)]).toEqual([EXPEDITIONS[0], placeOf(lin)])
  strike(lin, 0.25)
  xia.hear(messages.expeditionReply)
  pass(1)
  const { recommendCombat: life } = marchOf(club).missions[0]!
  expect(xia.hear(messages.expeditionReply)).toMatchObject([{ damage: life / 4 }])
  strike(yun)
  const [first, second] = marchOf(club).missions
  expect(xia.hear(messages.expeditionReply).at(-1)).toMatchObject({ missionId: second!.id, damage: life })
  // Who came too late has struck nobody.
  enter(xia, EXPEDITIONS[0]!)
  xia.ask(codes.COPY_EXIT)
  expect([yun, xia].map(({ role }) => bookOf(role).get(EXPEDITIONS[0]!).currentEnterCount)).toEqual([1, 0])
  for (const guest of [lin, yun]) guest.ask(codes.COPY_EXIT)
  yun.arrive()
  const { result } = yun.hear(copyResultReply)[0]!
  expect(result).toMatchObject({ stage: 300, value: 7500 })
  expect(result.gains).toHaveLength(first!.firstAwards.length)
  const [, won = 0] = first!.firstAwards.find(([id]) => id === items.contribution)!
  expect(countMoney(yun.role, 'contribution')).toBe(300 + won)
})

test('a new member reads how far the expedition has come', () => {
  marchOf(club).win()
  join(xia)
  const [, second] = findCopy(EXPEDITIONS[0]!).missionIds
  expect(xia.hear(messages.expeditionReply).at(-1)).toMatchObject({ missionId: second })
})

test('behind the ninth boss an officer chooses the next expedition, while nobody is inside', () => {
  const march = marchOf(club)
  for (let stage = 0; stage < 8; stage++) march.win()
  const reset = (guest: Guest, i: number) => {
    guest.post(messages.resetExpeditionRequest, { copyId: EXPEDITIONS[i]! })
    return guest.hear(messages.expeditionResetReply).map(({ result }) => result)
  }
  enter(yun, EXPEDITIONS[0]!)
  expect(reset(lin, 0)).toEqual([])
  strike(yun)
  const pastTheLast = march.missions.at(-1)!.id + 1
  expect(lin.hear(messages.expeditionReply).at(-1)!.missionId).toBe(pastTheLast)
  expect(lettersOf(yun.role)).toHaveLength(1)
  for (const { person } of club.members) person.self.combat = 1_000_000
  expect(reset(lin, 1)).toEqual([2])
  pass(10)
  yun.arrive()
  // Too hard for them
  expect(reset(lin, 3)).toEqual([])
  const { wealth } = club
  expect([reset(lin, 1), reset(lin, 1)]).toEqual([[0], []])
  expect(club.wealth).toBe(wealth - 6000)
  expect(yun.hear(messages.expeditionReply).at(-1)).toMatchObject({ copyId: EXPEDITIONS[1], damage: 0 })
  const resetAgain = () => {
    while (march.stage < STAGES) march.win()
    return reset(lin, 1)
  }
  expect([resetAgain(), resetAgain()], 'twice a day').toEqual([[0], []])
  world.calendar.skipTo(world.calendar.midnight() + DAY)
  expect(resetAgain()).toEqual([0])
})
