import { beforeEach, expect, test } from 'vitest'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import * as clubMessages from '../../../src/features/club/clubMessages'
import * as messages from '../../../src/features/club/treasureMessages'
import { getEarlyPrice } from '../../../src/features/club/treasureRules'
import { NOON } from '../../../tests/support/noon'
import { items } from '../../content/ids'
import { Clock } from '../Clock'
import { clubsOf } from '../clubs'
import { Guest } from '../Guest'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import { World } from '../World'
import { treasureHuntOf } from './clubs/ClubTreasureHunt'

const HOUR = 3600

let world: World
let lin: Guest
let yun: Guest
let xia: Guest

const skip = (seconds: number) => world.clock.skip(seconds * 1000)
const last = (guest: Guest) => ({
  state: guest.hear(messages.treasuresReply).at(-1),
  own: guest.hear(messages.ownBoxesReply).at(-1)?.boxes,
  wanted: guest.hear(messages.memberBoxesReply).at(-1)?.boxes,
})
/** Digs for the first offer, and returns the box. */
const dig = (guest: Guest) => {
  guest.ask(codes.FAMILY_TREASURES_BASE_INFO)
  const [offer] = guest.hear(messages.treasuresReply).at(-1)!.offers
  guest.post(messages.digRequest, offer ?? { position: 1 })
  return treasureHuntOf(guest.role).boxes.at(-1)!
}

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[lin, yun, xia] = ['林', '云', '霞'].map(nick => {
    const guest = new Guest(world, world.addRole(nick, 301, nick, 1, 50))
    guest.arrive()
    addMoney(guest.role, 'diamonds', 300)
    return guest
  }) as [Guest, Guest, Guest]
  lin.post(clubMessages.createClubRequest, { name: '青竹' })
  for (const guest of [yun, xia]) {
    guest.post(clubMessages.applyClubRequest, { clubId: lin.role.self.clubId })
    lin.post(clubMessages.answerApplicationRequest, { decision: 1, userId: guest.role.id, mode: 1 })
  }
})

test('a box pays both its owner and the member who helped', () => {
  const box = dig(lin)
  expect(last(yun).wanted).toEqual([])
  lin.post(messages.askHelpRequest, { id: box.id })
  expect(last(yun).wanted).toMatchObject([{ ownerName: '林', helperId: 0 }])
  const help = (guest: Guest) => guest.post(messages.helpRequest, { ownerId: lin.role.id, id: box.id })
  // The owner cannot help himself.
  for (const guest of [lin, yun, xia]) help(guest)
  expect(last(lin).own).toMatchObject([{ helperName: '云' }])
  // The second helper comes too late, and sees no box.
  expect([last(yun).wanted?.length, last(xia)]).toMatchObject([1, { wanted: [] }])
  lin.post(messages.claimBoxRequest, { id: box.id })
  expect(last(lin).own).toHaveLength(1)
  world.clock.advance((box.row.need_time - 2) * 1000)
  // The client is told without asking.
  expect([last(lin).own?.length, last(yun).wanted?.length]).toEqual([1, 1])
  for (let press = 0; press < 2; press++) {
    lin.post(messages.claimBoxRequest, { id: box.id })
    yun.ask(codes.FAMILY_TREASURES_GET_HELP_AWARD)
  }
  const [stone = 0, count = 0] = box.row.common_award[2]!
  expect([lin, yun, xia].map(({ role }) => role.inventory.count(stone))).toEqual([
    Math.floor(count * 1.5),
    count,
    0,
  ])
  expect(countMoney(yun.role, 'diamonds')).toBe(300)
})

test('a box without a helper leaves the help list when its time is over', () => {
  const box = dig(lin)
  lin.post(messages.askHelpRequest, { id: box.id })
  expect(last(yun).wanted).toHaveLength(1)
  world.clock.advance((box.row.need_time - 2) * 1000)
  expect(last(yun).wanted).toEqual([])
  yun.post(messages.helpRequest, { ownerId: lin.role.id, id: box.id })
  expect(box.helper).toBeNull()
})

test('a second dig within an hour costs diamonds, and so does asking often for other boxes', () => {
  dig(lin)
  const { wabao_cost } = dig(lin).row
  expect(countMoney(lin.role, 'diamonds')).toBe(100 - wabao_cost)
  skip(HOUR)
  dig(lin)
  expect(countMoney(lin.role, 'diamonds')).toBe(100 - wabao_cost)
  for (let times = 0; times < 4; times++) lin.ask(codes.FAMILY_TREASURES_FRESH)
  expect(countMoney(lin.role, 'diamonds')).toBe(100 - wabao_cost - 10 - 20)
})

test('a box that is no longer on offer cannot be dug for', () => {
  const old = last(lin).state!.offers
  const boxes = () => treasureHuntOf(lin.role).boxes.length
  const before = boxes()
  for (let times = 0; times < 2; times++) lin.ask(codes.FAMILY_TREASURES_FRESH)
  for (const offer of old) lin.post(messages.digRequest, offer)
  expect(boxes()).toBe(before)
  lin.post(messages.digRequest, last(lin).state!.offers[0]!)
  expect(boxes()).toBe(before + 1)
})

test('a helper can claim his share early for diamonds', () => {
  const box = dig(lin)
  lin.post(messages.askHelpRequest, { id: box.id })
  yun.post(messages.helpRequest, { ownerId: lin.role.id, id: box.id })
  yun.ask(codes.FAMILY_TREASURES_GET_HELP_AWARD)
  expect(countMoney(yun.role, 'diamonds')).toBe(300 - getEarlyPrice(box.row.need_time, box.row.cost_per_10))
  expect(last(yun).wanted).toEqual([])
})

test('a player who has left the club can claim his boxes, and do nothing else', () => {
  const box = dig(yun)
  yun.ask(codes.CLUB_LEAVE)
  yun.hear(clubMessages.joinTipReply)
  const count = treasureHuntOf(yun.role).boxes.length
  yun.post(messages.digRequest, { position: 2 })
  yun.ask(codes.FAMILY_TREASURES_FRESH)
  yun.post(messages.askHelpRequest, { id: box.id })
  expect([treasureHuntOf(yun.role).boxes.length, box.isHelpWanted]).toEqual([count, false])
  expect(yun.hear(clubMessages.joinTipReply)).toHaveLength(3)
  skip(box.row.need_time)
  yun.post(messages.claimBoxRequest, { id: box.id })
  expect(last(yun)).toMatchObject({ own: [] })
  yun.ask(codes.FAMILY_TREASURES_BASE_INFO)
  expect(last(yun).state!.offers).toEqual([])
})

test('unclaimed boxes come by mail at the end of the week', () => {
  dig(lin)
  world.calendar.skipTo(world.clock.seconds + 7 * 24 * HOUR)
  const [mail] = mailsOf(lin.role)
  expect(mail!.gifts.map(([id]) => id)).toContain(items.copper)
  expect(last(lin).own).toEqual([])
})

test('a player who joins a club that no player leads gets help with his boxes from a bot', () => {
  const hosts = clubsOf(world)
    .list()
    .filter(club => club.acceptsApplicants && !club.isFull && !club.isPlayer(club.leader))
  for (const { id: clubId, name } of [...hosts.slice(0, 4), hosts.at(-1)!]) {
    const guest = new Guest(world, world.addRole(name, 301, name, 1, 60))
    guest.role.self.vipLevel = 1
    guest.post(clubMessages.applyClubRequest, { clubId })
    world.clock.advance(100_000)
    const box = dig(guest)
    guest.post(messages.askHelpRequest, { id: box.id })
    world.clock.advance(10_000)
    expect(box.helper?.self.clubName).toBe(name)
  }
})

test('bots help with a box only if the other players of the club have not done so', () => {
  const club = clubsOf(world)
    .list()
    .findLast(each => each.acceptsApplicants && !each.isPlayer(each.leader))!
  const [owner] = ['甲', '乙'].map(nick => {
    const guest = new Guest(world, world.addRole(nick, 301, nick, 1, 60))
    guest.role.self.vipLevel = 1
    guest.post(clubMessages.applyClubRequest, { clubId: club.id })
    return guest
  }) as [Guest, Guest]
  world.clock.advance(100_000)
  const box = dig(owner)
  owner.post(messages.askHelpRequest, { id: box.id })
  world.clock.advance(60_000)
  expect(box.helper).toBeNull()
  world.clock.advance(600_000)
  expect(box.helper?.self.clubName).toBe(club.name)
})

test('the client learns on time that a box is finished, even if the server’s machine slept', () => {
  const { row } = dig(lin)
  last(lin)
  const nap = 300
  world.passTime(nap * 1000)
  world.clock.advance((row.need_time - nap) * 1000)
  expect(last(lin).own).toHaveLength(1)
})
