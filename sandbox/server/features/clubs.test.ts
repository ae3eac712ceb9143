import { beforeEach, expect, test, vi } from 'vitest'
import { LevelType } from '../../../src/data/LevelType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import * as messages from '../../../src/features/club/clubMessages'
import { ClubAdmission, ClubJob } from '../../../src/features/club/clubRecords'
import { MAX_MEMBERS } from '../../../src/features/club/clubRules'
import { NOON } from '../../../tests/support/noon'
import { recharge } from '../../../tests/support/recharge'
import { items } from '../../content/ids'
import { Clock, DAY } from '../Clock'
import { type Club, clubOf, clubsOf } from '../clubs'
import { Guest } from '../Guest'
import { gainExperience } from '../growth'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import type { Role } from '../Role'
import { experienceOf } from '../rows'
import { World } from '../World'
import { enrol } from './clubs/membership'

const { AnswerMode, Donation, JoinTip } = messages

let world: World
let lin: Guest
let yun: Guest
let xia: Guest

const enter = (nick: string, level = 50) => {
  const role = world.addRole(nick, 301, nick, 1, level)
  addMoney(role, 'diamonds', 1000)
  return arrive(new Guest(world, role))
}
const arrive = (guest: Guest) => {
  guest.arrive()
  return guest
}
const pass = (seconds: number) => world.clock.advance(seconds * 1000)
const found = (guest: Guest, name: string) => guest.post(messages.createClubRequest, { name })
const apply = (guest: Guest, clubId: number) => guest.post(messages.applyClubRequest, { clubId })
const answer = (guest: Guest, other: Guest, decision = 1, mode: number = AnswerMode.one) =>
  guest.post(messages.answerApplicationRequest, { decision, userId: other.role.id, mode })
const tipsOf = (guest: Guest) => guest.hear(messages.joinTipReply).map(({ type }) => type)
const join = (guest: Guest, leader: Guest) => {
  apply(guest, leader.role.self.clubId)
  answer(leader, guest)
}
/** Founds a club, and admits the bots that apply. */
const foundWithBots = (leader: Guest) => {
  found(leader, '青竹')
  pass(100)
  const club = clubOf(leader.role)!
  for (const { id: userId } of [...club.applicants])
    leader.post(messages.answerApplicationRequest, { decision: 1, userId, mode: AnswerMode.one })
  return club
}

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[lin, yun, xia] = [enter('林'), enter('云'), enter('霞')]
})

test('founding a club costs diamonds once, and nothing if the name is taken', () => {
  const [old] = clubsOf(world).list()
  for (const name of [old!.name, ` ${old!.name} `, `${old!.name}\u3164`]) found(lin, name)
  const refusals = [JoinTip.nameTaken, JoinTip.nameTaken, JoinTip.nameIllegal]
  expect([tipsOf(lin), countMoney(lin.role, 'diamonds')]).toEqual([refusals, 1000])
  for (let press = 0; press < 2; press++) found(lin, '青竹')
  expect(lin.hear(messages.createClubReply)).toEqual([{ isDone: true }])
  expect(countMoney(lin.role, 'diamonds')).toBe(800)
  expect(lin.hear(codes.PLAYER_CLUB_UPDATE)).toHaveLength(1)
  // Players nearby see the club's name over the founder's head.
  expect(yun.hear(codes.PLAYER_CLUB_UPDATE)).toHaveLength(1)
  expect(lin.role.self).toMatchObject({ clubName: '青竹', clubJob: ClubJob.leader })
})

test('an applicant is admitted by an officer, and all members are told', () => {
  found(lin, '青竹')
  const { clubId } = lin.role.self
  const pages = Math.ceil(clubsOf(world).list().length / 6)
  yun.post(messages.clubPageRequest, { page: pages, count: 6 })
  expect(yun.hear(messages.clubPageReply)[0]!.clubs.at(-1)).toMatchObject({ clubId, memberCount: 1 })
  apply(yun, clubId)
  expect(yun.hear(messages.ownApplicationsReply).at(-1)).toMatchObject({
    selfRequteList: [clubId],
    selfRequteNum: 1,
  })
  expect(yun.hear(messages.clubPageReply).at(-1)!.page).toBe(pages)
  expect(lin.hear(messages.applicationsReply).at(-1)!.applys).toMatchObject([{ name: '云' }])
  // Only an officer can admit an applicant.
  answer(xia, yun)
  expect(yun.role.self.clubId).toBe(0)
  answer(lin, yun)
  expect([yun.role.self.clubId, tipsOf(lin), tipsOf(yun)]).toEqual([
    clubId,
    [JoinTip.agreed],
    [JoinTip.joined],
  ])
  expect(
    lin
      .hear(messages.clubMembersReply)
      .at(-1)!
      .members.map(({ name }) => name),
  ).toEqual(['林', '云'])
  expect(lin.hear(messages.applicationAnsweredReply)).toEqual([{ userId: yun.role.id }])
})

test('only the leader appoints officers, and officers only expel members below them', () => {
  found(lin, '青竹')
  join(yun, lin)
  join(xia, lin)
  const change = (guest: Guest, other: Guest, job: number) =>
    guest.post(messages.changeJobRequest, { userId: other.role.id, job })
  change(yun, xia, ClubJob.deputy)
  change(lin, yun, ClubJob.leader)
  expect([xia.role.self.clubJob, yun.role.self.clubJob]).toEqual([0, 0])
  change(lin, yun, ClubJob.deputy)
  expect(xia.hear(messages.memberJobReply)).toEqual([{ userId: yun.role.id, job: ClubJob.deputy }])
  const expel = (guest: Guest, other: Guest) => guest.post(messages.expelRequest, { userId: other.role.id })
  expel(yun, lin)
  expel(xia, yun)
  expect(clubOf(lin.role)!.members).toHaveLength(3)
  expel(yun, xia)
  expect(xia.role.self).toMatchObject({ clubId: 0, clubName: '', clubJob: 0 })
  // An expelled player may apply to another club at once.
  apply(xia, lin.role.self.clubId)
  expect(clubOf(lin.role)!.applicants.has(xia.role)).toBe(true)
})

test('officers hear of each application, and members of their new jobs', () => {
  found(lin, '青竹')
  const tipToLin = vi.spyOn(lin.player, 'tip')
  const tipToYun = vi.spyOn(yun.player, 'tip')
  join(yun, lin)
  expect(tipToLin).toHaveBeenLastCalledWith('云申请加入家族')
  const userId = yun.role.id
  lin.post(messages.changeJobRequest, { userId, job: ClubJob.deputy })
  expect(tipToYun).toHaveBeenLastCalledWith('你已成为家族副族长')
  apply(xia, lin.role.self.clubId)
  expect(tipToYun).toHaveBeenLastCalledWith('霞申请加入家族')
  lin.ask(codes.CLUB_LEAVE)
  expect(tipToYun).toHaveBeenLastCalledWith('你已成为家族族长')
})

test('a member whose job changes while he is offline finds one mail, with his present job', () => {
  found(lin, '青竹')
  join(yun, lin)
  yun.leave()
  lin.post(messages.changeJobRequest, { userId: yun.role.id, job: ClubJob.deputy })
  lin.ask(codes.CLUB_LEAVE)
  expect(mailsOf(yun.role).map(({ text }) => text)).toEqual(['你已成为家族族长'])
})

test('an officer who accepts an applicant too late is told why he does not join', () => {
  found(lin, '青竹')
  join(yun, lin)
  lin.post(messages.changeJobRequest, { userId: yun.role.id, job: ClubJob.deputy })
  apply(xia, lin.role.self.clubId)
  answer(lin, xia, 0)
  const tip = vi.spyOn(yun.player, 'tip')
  answer(yun, xia)
  expect(tip).toHaveBeenCalledWith('该申请已被拒绝')
  apply(xia, lin.role.self.clubId)
  enrol(xia.role, clubsOf(world).list()[0]!)
  tipsOf(yun)
  answer(yun, xia)
  expect(tipsOf(yun)).toEqual([JoinTip.hasClub])
})

test('a club that is handed over to its deputy has exactly one leader', () => {
  found(lin, '青竹')
  join(yun, lin)
  const userId = yun.role.id
  lin.post(messages.changeJobRequest, { userId, job: ClubJob.deputy })
  for (let press = 0; press < 2; press++) lin.post(messages.changeMasterRequest, { userId })
  expect([lin, yun].map(({ role }) => role.self.clubJob)).toEqual([ClubJob.member, ClubJob.leader])
})

test('members see the donations, the level and the online state of another member', () => {
  found(lin, '青竹')
  join(yun, lin)
  addMoney(yun.role, 'copper', 100_000)
  const findRow = () =>
    lin
      .hear(messages.clubMembersReply)
      .at(-1)
      ?.members.find(({ userId }) => userId === yun.role.id)
  findRow()
  yun.post(messages.donateRequest, { kind: Donation.copper })
  expect(findRow()).toMatchObject({ gongxian: 100, onlineState: true })
  gainExperience(yun.player, experienceOf(60))
  expect(findRow()).toMatchObject({ level: yun.role.self.level })
  expect(lin.hear(messages.clubReply).at(-1)!.fight).toBe(clubOf(lin.role)!.combatPower)
  recharge(yun.player, 98)
  expect([yun.role.self.vipLevel > 0, findRow()?.vipLevel]).toEqual([true, yun.role.self.vipLevel])
  yun.leave()
  expect(findRow()).toMatchObject({ onlineState: false })
  arrive(new Guest(world, yun.role))
  expect(findRow()).toMatchObject({ onlineState: true })
})

test('the deputy replaces a leader who leaves, and the former leader can join no club for a day', () => {
  found(lin, '青竹')
  join(yun, lin)
  join(xia, lin)
  const club = clubOf(lin.role)!
  lin.post(messages.changeJobRequest, { userId: xia.role.id, job: ClubJob.deputy })
  lin.ask(codes.CLUB_LEAVE)
  expect([xia.role.self.clubJob, yun.role.self.clubJob, lin.role.self.clubId]).toEqual([1, 0, 0])
  tipsOf(lin)
  apply(lin, club.id)
  expect(tipsOf(lin)).toEqual([JoinTip.tooSoon])
  world.clock.skip((DAY + 1) * 1000)
  apply(lin, club.id)
  expect(tipsOf(lin)).toEqual([])
  yun.ask(codes.CLUB_LEAVE)
  xia.ask(codes.CLUB_LEAVE)
  expect(clubsOf(world).byId.has(club.id)).toBe(false)
  expect(lin.hear(messages.ownApplicationsReply).at(-1)!.selfRequteList).toEqual([])
})

test('a refused applicant is told, and can apply again', () => {
  found(lin, '青竹')
  const { clubId } = lin.role.self
  apply(yun, clubId)
  yun.hear(codes.SYS_MESS)
  answer(lin, yun, 0)
  expect(yun.hear(codes.SYS_MESS)).toHaveLength(1)
  expect(yun.hear(messages.ownApplicationsReply).at(-1)!.selfRequteList).toEqual([])
})

test('admitting all applicants stops when the club is full', () => {
  found(lin, '青竹')
  const club = clubOf(lin.role)!
  const strangers = Array.from({ length: MAX_MEMBERS - 4 }, (_, i) => enter(`友${i}`))
  for (const stranger of strangers) join(stranger, lin)
  const applicants = Array.from({ length: 12 }, (_, i) => enter(`客${i}`))
  for (const applicant of applicants) apply(applicant, club.id)
  lin.hear(messages.applicationAnsweredReply)
  for (const applicant of applicants) answer(lin, applicant, 1, AnswerMode.all)
  expect([club.members.length, club.applicants.size]).toEqual([MAX_MEMBERS, 9])
  // The officer gets no reply about applicants for whom there is no room: each reply makes his client go through its
  // list again.
  expect(lin.hear(messages.applicationAnsweredReply)).toHaveLength(3)
})

test('an officer sees those applicants who have waited longest, however many there are', () => {
  found(lin, '青竹')
  const club = clubOf(lin.role)!
  for (let i = 0; i < 1000; i++) club.applicants.add(world.addRole('', 301, `久候入族之人${i}`, 1))
  apply(yun, club.id)
  expect(yun.hear(messages.ownApplicationsReply)).toHaveLength(1)
  const { applys } = lin.hear(messages.applicationsReply).at(-1)!
  expect(applys[0]).toMatchObject({ name: '久候入族之人0' })
})

test('a player who is expelled while his client loads a map is told when he arrives there', () => {
  found(lin, '青竹')
  join(yun, lin)
  yun.hear(codes.PLAYER_CLUB_UPDATE)
  yun.player.hero.comeHome()
  lin.post(messages.expelRequest, { userId: yun.role.id })
  expect(yun.hear(codes.PLAYER_CLUB_UPDATE)).toHaveLength(0)
  arrive(yun)
  expect(yun.hear(codes.PLAYER_CLUB_UPDATE)).toHaveLength(1)
  expect(yun.hear(messages.clubReply).at(-1)!.id).toBe(0)
})

test('applications are answered automatically, except in clubs that a player leads', () => {
  const leader = enter('主')
  found(leader, '青竹')
  const silent = clubOf(leader.role)
  const clubs = clubsOf(world).list()
  const admitting = clubs.find(({ admission }) => admission === ClubAdmission.level60)!
  const [kind, unkind] = [true, false].map(isKind =>
    clubs.find(
      club =>
        club !== silent &&
        club.acceptsApplicants === isKind &&
        !club.isFull &&
        club.admission === ClubAdmission.nobody,
    ),
  )
  apply(enter('高', 60), admitting.id)
  expect(admitting.members.at(-1)!.person.self.nick).toBe('高')
  for (const [guest, club] of [
    [lin, kind],
    [yun, unkind],
    [xia, silent],
  ] as const) {
    apply(guest, club!.id)
  }
  pass(10)
  expect([lin, yun, xia].map(({ role }) => role.self.clubId)).toEqual([kind!.id, 0, 0])
  expect([unkind!.applicants.size, silent!.applicants.size]).toEqual([0, 1])
})

test('at least one of any five clubs with room admits a newcomer', () => {
  const clubs = clubsOf(world)
    .list()
    .filter(({ isFull }) => !isFull)
  const answers = clubs.map(club => {
    const guest = enter(club.name, LevelType.shejiaoLevel)
    apply(guest, club.id)
    pass(10)
    return clubOf(guest.role) === club
  })
  expect(answers.filter(isTaken => !isTaken).length).toBeLessThan(5)
})

test('when a player joins a club without bots, some bots follow him, also when he changes his club', () => {
  const helpersOf = ({ role }: Guest) =>
    clubOf(role)!.members.filter(({ person }) => world.bots.some(each => each.role === person))
  const isSmall = (club: Club) =>
    club.acceptsApplicants && !club.isFull && club.admission === ClubAdmission.nobody
  for (let day = 0; day < 3; day++) {
    const empty = clubsOf(world)
      .list()
      .filter(club => isSmall(club) && !world.bots.some(({ role }) => clubOf(role) === club))
    for (const [i, guest] of [lin, yun].entries()) apply(guest, empty.at(-1 - i - 2 * day)!.id)
    pass(100)
    for (const guest of [lin, yun]) {
      const helpers = helpersOf(guest)
      expect(helpers.length).toBeGreaterThan(1)
      expect(new Set(helpers.map(({ job }) => job))).toEqual(new Set([ClubJob.member]))
      guest.ask(codes.CLUB_LEAVE)
    }
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
})

test('club members without a role seem to be offline for equally long on every day', () => {
  const club = clubsOf(world)
    .list()
    .find(
      ({ acceptsApplicants, isFull, admission }) =>
        acceptsApplicants && !isFull && admission === ClubAdmission.nobody,
    )!
  apply(lin, club.id)
  pass(10)
  const readAges = () => {
    lin.ask(codes.CLUB_MEMBER_LIST)
    const { members } = lin.hear(messages.clubMembersReply).at(-1)!
    return members
      .filter(({ userId }) => !world.roles.has(userId))
      .map(({ lastOnlineTime }) => world.clock.seconds - lastOnlineTime)
  }
  const ages = readAges()
  expect(ages.length).toBeGreaterThan(5)
  world.calendar.skipTo(world.clock.seconds + 31 * DAY)
  expect(readAges()).toEqual(ages)
})

test('bots also join a club that a player could join at once, without an officer’s answer', () => {
  const club = clubsOf(world).list().at(-1)!
  apply(lin, club.id)
  pass(100)
  lin.post(messages.admissionRequest, { admission: ClubAdmission.level60 })
  lin.ask(codes.CLUB_LEAVE)
  const guest = enter('雨', 60)
  apply(guest, club.id)
  expect(clubOf(guest.role)).toBe(club)
  pass(100)
  expect(world.bots.filter(({ role }) => clubOf(role) === club).length).toBeGreaterThan(1)
})

test('bots that help players in one club leave enough others to apply to a new club', () => {
  const club = clubsOf(world).list().at(-1)!
  for (const guest of [lin, yun]) apply(guest, club.id)
  pass(100)
  expect(world.bots.filter(({ role }) => clubOf(role) === club)).toHaveLength(2)
  found(xia, '青竹')
  pass(100)
  expect(clubOf(xia.role)!.applicants.size).toBe(4)
})

test('four bots apply to each new club, even if players found three clubs on each of three days', () => {
  for (const day of '甲乙丙') {
    const guests = [lin, yun, xia]
    for (const [i, guest] of guests.entries()) found(guest, `${day}${i}青竹`)
    pass(100)
    for (const guest of guests) {
      const { applicants, members } = clubOf(guest.role)!
      expect(applicants.size).toBe(4)
      for (const { id: userId } of [...applicants])
        guest.post(messages.answerApplicationRequest, { decision: 1, userId, mode: AnswerMode.one })
      expect(members).toHaveLength(5)
    }
    const listed = clubsOf(world)
      .list()
      .flatMap(({ members }) => members.map(({ person }) => person))
    expect(new Set(listed).size, 'nobody is in two clubs').toBe(listed.length)
    for (const guest of guests) guest.ask(codes.CLUB_LEAVE)
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
})

test('a player who has left his club to its bots is admitted again when he applies to it', () => {
  const club = foundWithBots(lin)
  lin.ask(codes.CLUB_LEAVE)
  world.calendar.skipTo(world.clock.seconds + DAY)
  apply(lin, club.id)
  pass(10)
  expect([clubOf(lin.role), lin.role.self.clubJob]).toEqual([club, ClubJob.deputy])
})

test.each([
  ['leaves', (leader: Guest) => leader.ask(codes.CLUB_LEAVE)],
  [
    'hands over',
    (leader: Guest, userId: number) => {
      leader.post(messages.changeJobRequest, { userId, job: ClubJob.deputy })
      leader.post(messages.changeMasterRequest, { userId })
    },
  ],
])('an open application is answered by the bot to which the leader %s the club', (_name, retire) => {
  const club = foundWithBots(lin)
  apply(yun, club.id)
  pass(10)
  retire(lin, club.members.at(-1)!.person.id)
  pass(10)
  expect(clubOf(yun.role)).toBe(club)
})

test('a player can apply to five clubs a day, and his client learns when he can apply again', () => {
  for (const name of '甲乙丙丁戊己') {
    const leader = enter(name)
    found(leader, `青竹${name}`)
    apply(yun, leader.role.self.clubId)
  }
  expect(tipsOf(yun)).toEqual([JoinTip.tooMany])
  yun.hear(messages.ownApplicationsReply)
  world.calendar.skipTo(world.clock.seconds + DAY)
  const told = yun.hear(messages.ownApplicationsReply).at(-1)!
  expect([told.selfRequteNum, told.selfRequteList.length]).toEqual([0, 5])
})

test('donations are limited, and give wealth to the club and contribution to the member', () => {
  found(lin, '青竹')
  const club = clubOf(lin.role)!
  lin.post(messages.donateRequest, { kind: Donation.diamonds })
  expect(club.wealth).toBe(0)
  lin.role.self.vipLevel = 3
  addMoney(lin.role, 'copper', 1_000_000)
  lin.post(messages.donateRequest, { kind: Donation.diamonds })
  for (let gift = 0; gift < 6; gift++) lin.post(messages.donateRequest, { kind: Donation.copper })
  expect([club.wealth, countMoney(lin.role, 'contribution'), club.copperDonations]).toEqual([2500, 2500, 5])
  expect(lin.hear(messages.ownClubReply).at(-1)).toMatchObject({ copperCount: 5, totalContribution: 2500 })
})

test('bots keep a player’s club alive for weeks, and no bot becomes leader before a player', () => {
  const club = foundWithBots(lin)
  expect(club.members).toHaveLength(5)
  world.calendar.skipTo(world.clock.seconds + 30 * DAY)
  expect(club.wealth).toBe(30 * (4 * 500 - 1000))
  join(yun, lin)
  expect(yun.role.self.combat).toBeLessThan(
    Math.min(...club.members.slice(1, 5).map(({ person }) => person.self.combat)),
  )
  lin.ask(codes.CLUB_LEAVE)
  expect([club.leader.person, yun.role.self.clubJob]).toEqual([yun.role, ClubJob.leader])
})

test('another bot applies in place of each that a player’s club refuses or expels', () => {
  const club = foundWithBots(lin)
  const [, expelled] = club.members
  lin.post(messages.expelRequest, { userId: expelled!.person.id })
  pass(30)
  const [refused] = club.applicants
  lin.post(messages.answerApplicationRequest, { decision: 0, userId: refused!.id, mode: AnswerMode.one })
  pass(30)
  const applicants = [...club.applicants]
  expect(applicants).toHaveLength(1)
  expect([expelled!.person, refused]).not.toContain(applicants[0])
})

/** Founds a club and refuses all bots that apply, until no others come. Returns them. */
const foundWithoutBots = (leader: Guest) => {
  found(leader, '青竹')
  const { applicants } = clubOf(leader.role)!
  const refused = new Set<Role>()
  pass(30)
  while (applicants.size > 0) {
    for (const applicant of [...applicants]) {
      refused.add(applicant)
      const answer = { decision: 0, userId: applicant.id, mode: AnswerMode.one }
      leader.post(messages.answerApplicationRequest, answer)
    }
    pass(30)
  }
  return refused
}

test('the bots that a club has refused apply again the next day', () => {
  const refused = foundWithoutBots(lin)
  world.calendar.skipTo(world.clock.seconds + DAY)
  pass(100)
  const { applicants } = clubOf(lin.role)!
  expect([...applicants].map(role => refused.has(role))).toEqual(Array(4).fill(true))
})

test('bots stay in their clubs until another one accepts them', () => {
  const listClubs = () => world.bots.map(({ role }) => clubOf(role)?.name)
  const before = listClubs()
  foundWithoutBots(lin)
  expect(listClubs()).toEqual(before)
})

test('a player whose club loses its bots to another one gets others', () => {
  const host = clubOf(world.bots[0]!.role)!
  enrol(yun.role, host)
  pass(100)
  const listBots = () => world.bots.map(({ role }) => role).filter(role => clubOf(role) === host)
  found(lin, '青竹')
  for (const bot of listBots()) {
    // The bot had applied before the player joined its club.
    clubOf(lin.role)!.applicants.add(bot)
    lin.post(messages.answerApplicationRequest, { decision: 1, userId: bot.id, mode: AnswerMode.one })
  }
  expect(listBots()).toEqual([])
  pass(100)
  expect(listBots()).toHaveLength(2)
})

test('tree rewards that are unclaimed at midnight come by mail to members who were online that day', () => {
  found(lin, '青竹')
  const absent = enter('客')
  for (const member of [yun, xia, absent]) join(member, lin)
  absent.leave()
  world.calendar.skipTo(world.clock.seconds + DAY)
  clubOf(lin.role)!.treeGrowth = 500
  lin.post(messages.treeAwardRequest, { id: 1 })
  xia.leave()
  world.calendar.skipTo(world.clock.seconds + DAY)
  const treeMailsOf = ({ role }: Guest) => mailsOf(role).filter(({ title }) => title === '家族神树')
  const giftsOf = (guest: Guest) => treeMailsOf(guest).flatMap(({ gifts }) => gifts)
  const second = [
    [items.contribution, 100],
    [items.woodenBox, 2],
  ]
  const both = [
    [items.contribution, 150],
    [items.woodenBox, 3],
  ]
  expect([lin, yun, xia, absent].map(giftsOf)).toEqual([second, both, both, []])
})
