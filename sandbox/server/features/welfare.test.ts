import { beforeEach, describe, expect, test } from 'vitest'
import { CategoryType } from '../../../src/data/CategoryType'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardType } from '../../../src/data/templates/AwardTemplateList'
import { FeiXianTemplateInfo } from '../../../src/data/templates/FeiXianTemplateList'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { PayTemplateInfo, PayType } from '../../../src/data/templates/PayTemplateList'
import { takeCopyAwardRequest } from '../../../src/features/copy/copyMessages'
import { activityBoxRequest } from '../../../src/features/events/ActivityInfo'
import { claimMailsRequest } from '../../../src/features/social/mailMessages'
import * as open from '../../../src/features/welfare/openMessages'
import { ReturnGiftInfo } from '../../../src/features/welfare/ReturnGiftInfo'
import * as welfare from '../../../src/features/welfare/welfareMessages'
import type { Message } from '../../../src/net/message'
import { Buyer, listGoods, subtract } from '../../../tests/support/Buyer'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { GIFT_CODE } from '../../content/giftCode'
import { equipId, items } from '../../content/ids'
import { activityOf } from '../activity'
import { Clock } from '../Clock'
import { clubsOf } from '../clubs'
import { Guest } from '../Guest'
import { give } from '../goods'
import { mailsOf } from '../mails'
import { addMoney, countMoney } from '../money'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import { updateStrength } from '../strength'
import { World } from '../World'
import { foundClub } from './clubs/membership'
import { listAwards } from './copies/awards'
import { copyBookOf } from './copies/CopyBook'
import { duelsOf, ladderOf } from './duels'

const HOUR = 3600
const DAY = 24 * HOUR
const RIDER = 3
const HORSE_STARS = 20
const { YAOTA_COPYID: DEMON_TOWER } = copies

let world: World
let guest: Guest

beforeEach(() => {
  world = new World(new Clock(NOON))
  guest = new Guest(world)
  guest.role.self.xianwei = 5
  guest.role.self.money.amounts.fill(0)
})

const skip = (hours: number) => world.calendar.skipTo(world.clock.seconds + hours * HOUR)
const count = (thing: number) => guest.role.inventory.count(thing)
const last = <T>(message: Message<T>) => guest.hear(message).at(-1)
const fillBags = () => {
  while (give(guest.player, [[equipId(8, 1), 1]]));
  while (give(guest.player, [[items.strengthStone, 999]]));
  while (give(guest.player, [[items.luckyToken, 999]]));
}
/** A payment, as the platform reports it. */
function recharge(yuan: number) {
  addMoney(guest.role, 'recharged', yuan * 10)
  world.paid.emit(guest.role, rowsOf(PayTemplateInfo)[0])
}

describe('the week’s sign-in', () => {
  const sign = (day: number) => guest.post(welfare.signInRequest, { day })

  test('can be made up for on Sunday, and begins again on Monday', () => {
    sign(3)
    sign(3)
    sign(4)
    expect(last(welfare.signedDaysReply)).toEqual({ days: [3] })
    addMoney(guest.role, 'boundDiamonds', 20 * 4)
    skip(4 * 24)
    sign(7)
    expect(last(welfare.signedDaysReply)!.days).toEqual([3])
    for (const day of [1, 2, 4, 6, 5]) sign(day)
    expect(last(welfare.signedDaysReply)!.days).toEqual([3, 1, 2, 4, 6])
    addMoney(guest.role, 'diamonds', 120)
    sign(5)
    // Friday's own award contains diamonds, too, depending on the immortal rank.
    expect(countMoney(guest.role, 'diamonds')).toBe(100 + 30 * guest.role.self.xianwei)
    sign(7)
    expect(last(welfare.signedDaysReply)!.days).toContain(7)
    expect(count(items.silverBox)).toBe(5)
    skip(24)
    expect(last(welfare.signedDaysReply)).toEqual({ days: [] })
  })

  test('neither costs nor gives anything while the bags are full', () => {
    addMoney(guest.role, 'diamonds', 100)
    fillBags()
    sign(2)
    expect([countMoney(guest.role, 'diamonds'), last(welfare.signedDaysReply)]).toEqual([100, { days: [] }])
  })
})

test('the awards of a missed day can be bought once, and depend on that day’s activity', () => {
  activityOf(guest.role).yesterday = 70
  addMoney(guest.role, 'copper', 100_000)
  const { exp } = guest.role.self
  guest.post(welfare.recoverRequest, { money: 3 })
  guest.post(welfare.recoverRequest, { money: 2 })
  expect(last(welfare.recoverReply)).toEqual({ activity: 70, money: 3 })
  // With 70 activity points, the player gets back 60 percent of the rewards for 60 percent of the price. If he pays in
  // copper, he gets only half of them.
  expect(countMoney(guest.role, 'copper')).toBe(100_000 - 60_000)
  expect([guest.role.self.exp - exp, count(items.strengthStone)]).toEqual([75_000, 8])
  skip(24)
  expect(last(welfare.recoverReply)!.money).toBe(0)
})

test('a month card lasts for thirty days, and can be claimed once a day', () => {
  const card = rowsOf(PayTemplateInfo).find(({ payType }) => payType === 2)!
  world.paid.emit(guest.role, card)
  expect(last(welfare.monthCardReply)).toEqual({ days: 30, state: 1 })
  guest.post(welfare.monthCardRequest, {})
  guest.post(welfare.monthCardRequest, {})
  expect(last(welfare.monthCardReply)).toEqual({ days: 30, state: 0 })
  expect(countMoney(guest.role, 'boundDiamonds')).toBe(100)
  skip(24)
  expect(last(welfare.monthCardReply)).toEqual({ days: 29, state: 1 })
  skip(29 * 24)
  expect(last(welfare.monthCardReply)).toEqual({ days: 0, state: 0 })
})

test('a gift code works once for each player', () => {
  for (const code of ['NOSUCHCODE', GIFT_CODE, GIFT_CODE]) guest.post(welfare.giftCodeRequest, { code })
  expect(guest.hear(welfare.giftCodeReply).map(({ result }) => result)).toEqual([1, 0, 4])
  expect(count(items.goldenBox)).toBe(2)
})

test('awards for companions and logins can be claimed once, and only when they are reached', () => {
  const take = (id: number) => guest.post(open.openDaysRewardRequest, { id })
  world.calendar.setServerDay(1)
  const footRow = 501
  take(footRow)
  expect(last(open.openDaysRewardsReply)!.records).toEqual([])
  starsOf(guest.role).set(4, 7)
  take(footRow)
  take(footRow)
  take(footRow + 1)
  // This star race is on another day of the week.
  starsOf(guest.role).set(RIDER, HORSE_STARS)
  take(301)
  expect(last(open.openDaysRewardsReply)!.records.map(({ id }) => id)).toEqual([footRow])

  world.actionDone.emit(guest.player, 'star', RIDER, 1)
  expect(last(open.rushReply)).toEqual({ templateId: 3001, state: 0 })
  guest.post(open.rushRewardRequest, { templateId: 3001 })
  guest.post(open.rushRewardRequest, { templateId: 3001 })
  expect(last(open.rushReply)).toEqual({ templateId: 3001, state: 1 })

  world.calendar.setServerDay(2)
  for (const id of [10103, 10101, 10102]) guest.post(open.loginGiftRequest, { id })
  expect(last(open.loginGiftReply)).toEqual({ days: [2] })
  addMoney(guest.role, 'diamonds', 20)
  guest.post(open.loginGiftRequest, { id: 10101 })
  expect(last(open.loginGiftReply)).toEqual({ days: [2, 1] })
})

test('unclaimed awards of star races and appearance rushes come by mail when these are over', () => {
  world.calendar.setServerDay(1)
  guest.role.self.level = 40
  starsOf(guest.role).set(4, 10).set(RIDER, HORSE_STARS)
  // It is Wednesday.
  guest.post(open.openDaysRewardRequest, { id: 501 })
  const titles = () => {
    const all = mailsOf(guest.role).map(({ title }) => title)
    return all.filter(title => title.endsWith('冲阶'))
  }
  skip(24)
  expect(titles()).toEqual(['飞羽冲阶'])
  skip(24)
  expect(titles()).toEqual(['飞羽冲阶', '外观冲阶'])
  // Four pieces of equipment for the companion, each with its grade and stars.
  expect(
    mailsOf(guest.role)
      .at(-1)
      ?.gifts.map(gift => gift.slice(1)),
  ).toEqual(Array(4).fill([1, 1, 10]))
  skip(14 * 24)
  expect(titles().slice(2)).toEqual(['坐骑冲阶', '外观冲阶'])
  // Bots have stars, too, but get no mails.
  const others = [...world.roles.values()].filter(({ account }) => !account)
  expect(others.length).toBeGreaterThan(0)
  expect(others.flatMap(role => mailsOf(role))).toEqual([])
})

test('when a race for a ranking ends, the first player gets his award by mail', () => {
  guest.role.self.combat = 1e9
  world.calendar.setServerDay(3)
  skip(24)
  const races = ['家族争霸', '战力争锋', '图鉴收藏']
  const titles = () => {
    const mails = mailsOf(guest.role).filter(({ title }) => races.includes(title))
    return mails.map(({ title, gifts }) => [title, gifts.length])
  }
  expect(titles()).toEqual([['战力争锋', 2]])
  skip(3 * 24)
  expect(titles()).toHaveLength(1)
  skip(24)
  expect(titles()).toHaveLength(2)
})

test('the last ranking of the evening decides a race, even if a player rises after it', () => {
  const { clock, calendar } = world
  const { role } = new Guest(world)
  guest.role.self.combat = 1e8
  calendar.setServerDay(3)
  calendar.skipTo(calendar.midnight() + 22.9 * HOUR)
  clock.advance(HOUR * 500)
  // The machine sleeps for a while before the ranking is computed.
  world.passTime(HOUR * 150)
  clock.advance(HOUR * 350)
  role.self.combat = 1e9
  clock.advance(HOUR * 1000)
  const texts = [guest.role, role].map(each => mailsOf(each).map(({ text }) => text))
  expect(texts).toEqual([[expect.stringContaining('第1名')], []])
})

test('the race of the clubs rewards their leaders', () => {
  const mails = () => mailsOf(guest.role).filter(({ title }) => title === '家族争霸')
  foundClub(guest.role, '独行盟')
  world.calendar.setServerDay(3)
  skip(24)
  expect(mails()).toEqual([])
  guest.role.self.combat = clubsOf(world).list()[0].combatPower - 1
  skip(4 * 24)
  expect(mails().map(({ text }) => text)).toEqual([expect.stringContaining('第2名')])
})

test('a payment counts for the awards of the day and of the server’s first days', () => {
  world.calendar.setServerDay(1)
  recharge(68)
  const { RETURNGIFT_INFO, DAILY_FIRST_RECHARGE_INFO, OPEN_SELFINFO_UPDATE, VIP_INFO } = ProtocolCodes
  for (const code of [RETURNGIFT_INFO, DAILY_FIRST_RECHARGE_INFO, OPEN_SELFINFO_UPDATE, VIP_INFO]) {
    expect(guest.hear(code)).toHaveLength(1)
  }
  for (const id of [10201, 10202, 10203]) guest.post(open.openDaysRewardRequest, { id })
  expect(last(open.openDaysRewardsReply)!.records.map(({ id }) => id)).toEqual([10201, 10202])
  for (const condition of [60, 60, 680, 1280]) guest.post(open.dailyRechargeRequest, { condition })
  const { claimed, weekDays } = last(open.dailyRechargeReply)!
  expect([claimed, weekDays.find(({ day }) => day === 3)]).toEqual([
    [60, 680],
    { day: 3, counts: [2, 1, 2, 1] },
  ])
  skip(24)
  expect(mailsOf(guest.role).map(({ gifts }) => gifts)).toContainEqual([[items.diamond, 68 * 15]])
  guest.post(open.dailyRechargeRequest, { condition: 60 })
  expect(last(open.dailyRechargeReply)!.claimed).toEqual([])
})

test('a player who returns after days gets a gift, and a double one as soon as he pays', () => {
  const { role } = guest
  const state = () => new ReturnGiftInfo().readFrom(guest.hear(ProtocolCodes.RETURNGIFT_INFO).at(-1)!)
  const claim = (id: number) => guest.post(welfare.returnGiftRequest, { id })
  claim(1)
  expect(state()).toMatchObject({ isLeftGetAward: 0, lastTimeOnLine: NOON / 1000, backTime: NOON / 1000 })
  guest.leave()
  skip(72)
  guest = new Guest(world, role)
  guest.leave()
  skip(1)
  guest = new Guest(world, role)
  claim(1)
  claim(1)
  claim(2)
  expect(state()).toMatchObject({
    lastTimeOnLine: NOON / 1000,
    backTime: NOON / 1000 + 3 * DAY,
    isLeftGetAward: 1,
    isRightGetAward: 0,
  })
  recharge(6)
  claim(2)
  expect(state().isRightGetAward).toBe(1)
  skip(24)
  const { lastTimeOnLine, backTime } = state()
  expect(lastTimeOnLine).toBe(backTime)
})

test('a player who returns in the first second of a day keeps his gift for the whole day', () => {
  const { clock, calendar } = world
  guest.leave()
  const midnight = calendar.midnight() + 4 * DAY
  calendar.skipTo(midnight - 1)
  clock.advance(1000)
  guest = new Guest(world, guest.role)
  clock.advance(5000)
  const gift = new ReturnGiftInfo().readFrom(guest.hear(ProtocolCodes.RETURNGIFT_INFO).at(-1)!)
  expect(gift).toMatchObject({ lastTimeOnLine: NOON / 1000, backTime: midnight })
})

test('a new treasure round begins on Thursday, and unclaimed boxes of the old one are mailed', () => {
  give(guest.player, [[items.luckyToken, 10]])
  const draw = (kind: number) => guest.post(welfare.drawRequest, { kind })
  for (const kind of [2, 1, 1]) draw(kind)
  const [ten, one, ...rest] = guest.hear(welfare.drawReply)
  expect([ten.items.length, one.items.length, rest.length]).toEqual([10, 1, 0])
  expect([last(welfare.drawProgressReply), count(items.luckyToken)]).toEqual([{ count: 11, claimed: [] }, 0])
  const boxes = count(items.silverBox)
  guest.post(welfare.claimBoxRequest, { index: 1 })
  guest.post(welfare.claimBoxRequest, { index: 1 })
  guest.post(welfare.claimBoxRequest, { index: 2 })
  expect([last(welfare.drawProgressReply), count(items.silverBox) - boxes]).toEqual([
    { count: 11, claimed: [1] },
    1,
  ])
  give(guest.player, [[items.luckyToken, 18]])
  for (const kind of [2, 2]) draw(kind)
  skip(24)
  expect(last(welfare.drawProgressReply)).toEqual({ count: 0, claimed: [] })
  skip(4 * 24)
  expect(mailsOf(guest.role).map(({ gifts }) => gifts)).toEqual([[[items.silverBox, 3]]])
})

test('the countdown to the next online award stops while the player is offline', () => {
  const { role } = guest
  world.clock.skip(50_000)
  guest.leave()
  world.clock.skip(100_000)
  guest = new Guest(world, role)
  const take = () => guest.post(open.onlineAwardRequest, {})
  take()
  expect(last(open.onlineAwardReply)).toMatchObject({ time: world.clock.seconds + 10 })
  world.clock.skip(10_000)
  take()
  take()
  expect(last(open.onlineAwardReply)!.time).toBe(world.clock.seconds + 300)
})

test('the holiday sign-in counts the days on which the player was online', () => {
  const { calendar, clock } = world
  calendar.skipTo(Date.parse('2030-09-30T23:59:59+08:00') / 1000)
  // In the first second of the holiday, the server still counts the day before.
  clock.advance(1000)
  guest.leave()
  guest = new Guest(world, guest.role)
  skip(12)
  skip(24)
  const sign = (day: number) => guest.post(welfare.holidaySignRequest, { templateId: 11100 + day, day })
  for (const day of [2, 2, 3]) sign(day)
  expect(last(welfare.holidaySignReply)).toEqual({
    days: [
      { day: 1, state: 1 },
      { day: 2, state: 2 },
    ],
  })
})

test.each([1, 2])('the welcome gift strengthens the weapon that the career %i already wears', career => {
  const newcomer = new Guest(world, world.addRole('甲', 301, '甲', career))
  const { inventory, self } = newcomer.role
  const { combat } = self
  newcomer.post(welfare.welcomeGiftRequest, {})
  const { templateId, qhLevel } = inventory.findWorn(CategoryType.WEAPON)!
  expect(qhLevel).toBe(3)
  const carried = inventory.listBag(CommonStaticType.bagType_bagEquip)
  expect(carried.find(item => item.templateId === templateId)!.qhLevel).toBe(0)
  expect(self.combat).toBeGreaterThan(combat)
})

test('four goals of a day earn one more award, and unclaimed ones are mailed after the week', () => {
  const take = (kind: number, value: number) => guest.post(open.goalRewardRequest, { kind, value })
  const goals = rowsOf(FeiXianTemplateInfo)
  const newcomer = new Guest(world)
  world.calendar.setServerDay(7)
  newcomer.post(welfare.welcomeGiftRequest, {})
  // The newcomer wears everything that he has been given.
  for (const { id, bagType } of newcomer.role.inventory.listBag(CommonStaticType.bagType_bagEquip)) {
    newcomer.ask(ProtocolCodes.ITEM_MOVEEQUIP, out => {
      out.writeByte(bagType)
      out.writeNumber(id)
    })
  }
  for (const { type } of goals) newcomer.post(open.goalRewardRequest, { kind: 2, value: type })
  expect(newcomer.hear(open.goalsReply).at(-1)!.types).toEqual([])
  world.calendar.setServerDay(1)

  guest.role.self.level = 20
  guest.role.self.combat = 20_000
  world.actionDone.emit(guest.player, 'kill', 1101, 60)
  take(1, 1)
  for (const type of [11, 21, 31, 41, 12]) take(2, type)
  world.actionDone.emit(guest.player, 'strengthen', 0, 5)
  take(1, 1)
  take(2, 31)
  take(1, 1)
  take(1, 1)
  const { days, types } = last(open.goalsReply)!
  expect([days, types]).toEqual([[1], [11, 21, 41, 31]])
  expect(count(items.silverBox)).toBe(1)

  // The player reaches more goals, but never opens the window again.
  guest.role.self.level = 35
  const rest = () => mailsOf(guest.role).filter(({ title }) => title === '飞仙成尊')
  skip(6 * 24)
  expect(rest()).toEqual([])
  skip(24)
  const goal = goals.find(({ type }) => type === 12)!
  expect(rest().map(({ gifts }) => gifts)).toEqual([goal.typeAwardList])
  skip(24)
  expect(rest()).toHaveLength(1)
})

test('a player who claims nothing on the last day of an offer gets the same by mail', () => {
  const { calendar } = world
  const monthCard = rowsOf(PayTemplateInfo).find(({ payType }) => payType === PayType.monthCard)!
  const goTo = (day: number) => calendar.skipTo(Date.UTC(2030, 9, day, 4) / 1000)
  // The seventh day of this server is a Sunday, and the last day of the holiday.
  goTo(7)
  calendar.setServerDay(1)
  const roles = ['甲', '乙'].map(nick => world.addRole(nick, 301, nick, 1, 60))
  for (const role of roles) {
    role.self.xianwei = 5
    addMoney(role, 'diamonds', 120)
    for (const type of CommonStaticType.advanceTypeList) starsOf(role).set(type, 10)
    updateStrength(role)
  }
  const visitors = roles.map(role => new Buyer(world, role))
  goTo(10)
  for (const visitor of visitors) visitor.leave()
  goTo(13)
  const [eager, calm] = roles.map(role => new Buyer(world, role)) as [Buyer, Buyer]
  const days = [1, 2, 3, 4, 5, 6, 7]
  for (const each of [eager, calm]) {
    for (const day of days.slice(0, 6)) each.post(welfare.signInRequest, { day })
    activityOf(each.role).today = 70
    copyBookOf(each.role).setWonMissions(DEMON_TOWER, 30)
    duelsOf(each.role).awardRank = 55
    world.paid.emit(each.role, monthCard)
  }
  const openTowerBox = (awardId: number) => eager.post(takeCopyAwardRequest, { copyId: DEMON_TOWER, awardId })
  const offers = [
    () => [30, 60].map(threshold => eager.post(activityBoxRequest, { threshold })),
    () => eager.ask(ProtocolCodes.DOUSHEN_AWARD),
    () => eager.post(welfare.monthCardRequest, {}),
    () => listAwards(AwardType.demonTower).map(({ id }) => openTowerBox(id)),
    () => eager.post(welfare.signInRequest, { day: 7 }),
    () => eager.post(open.loginGiftRequest, { id: 10107 }),
    () => days.map(day => eager.post(welfare.holidaySignRequest, { templateId: 11100 + day, day })),
    () => eager.post(welfare.returnGiftRequest, { id: 1 }),
    () => rowsOf(OpenActivityTemplateInfo).map(({ id }) => eager.post(open.openDaysRewardRequest, { id })),
  ]
  for (const [i, role] of roles.entries()) ladderOf(world).takeRank(55 + i, role)
  for (const take of offers) expect(eager.gainBy(take)).not.toEqual({})
  skip(24)
  for (const each of [eager, calm]) {
    each.post(claimMailsRequest, { ids: mailsOf(each.role).map(({ id }) => id) })
  }
  expect(subtract(listGoods(eager.role), listGoods(calm.role))).toEqual({})
  expect(eager.role.self.exp).toBe(calm.role.self.exp)

  // The next holiday begins without signed days.
  calendar.skipTo(Date.UTC(2031, 9, 1, 4) / 1000)
  expect(eager.hear(welfare.holidaySignReply).at(-1)).toEqual({ days: [{ day: 1, state: 1 }] })
})

test('an online gift that was reached and not claimed by midnight comes by mail', () => {
  const { role } = guest
  role.self.level = 20
  const listGifts = () => mailsOf(role).map(({ gifts }) => gifts[0])
  skip(12)
  expect(listGifts()).toEqual([[items.copper, 20_000]])
  guest.leave()
  skip(48)
  expect(listGifts()).toHaveLength(1)
})

test('yesterday’s free awards can still be claimed for free a few seconds after midnight', () => {
  const { calendar, clock } = world
  const pass = (seconds: number) => clock.advance(seconds * 1000)
  const sign = (day: number) => guest.post(welfare.signInRequest, { day })
  const takeGift = (day: number) => guest.post(open.loginGiftRequest, { id: 10100 + day })
  calendar.setServerDay(3)
  addMoney(guest.role, 'diamonds', 100)
  addMoney(guest.role, 'copper', 1_000_000)
  calendar.skipTo(calendar.midnight() + DAY - 1)
  pass(5)
  for (const day of [3, 4]) {
    sign(day)
    takeGift(day)
  }
  guest.post(welfare.recoverRequest, { money: 3 })
  expect([last(welfare.signedDaysReply), last(open.loginGiftReply)]).toEqual([
    { days: [3, 4] },
    { days: [3, 4] },
  ])
  expect([countMoney(guest.role, 'diamonds'), last(welfare.recoverReply)!.money]).toEqual([100, 0])
  calendar.skipTo(calendar.midnight() + DAY - 1)
  pass(15)
  guest.post(welfare.recoverRequest, { money: 3 })
  expect(last(welfare.recoverReply)!.money).toBe(3)
  const before = countMoney(guest.role, 'anyDiamonds')
  sign(2)
  expect(before - countMoney(guest.role, 'anyDiamonds')).toBe(20)
})

describe('an unclaimed award for a payment comes by mail', () => {
  const listMails = (title: string) => mailsOf(guest.role).filter(mail => mail.title === title)

  test('after the server’s first day, and counts as claimed', () => {
    world.calendar.setServerDay(1)
    recharge(98)
    guest.post(open.openDaysRewardRequest, { id: 10201 })
    skip(24)
    const [clothes, ...others] = listMails('齐天大圣')
    expect([clothes?.gifts[0], others]).toEqual([[items.fashionTrim, 40], []])
    expect(last(open.openDaysRewardsReply)!.records.map(({ id }) => id)).toEqual([10201, 10202])
    // Payments on the second day count, too, though their panel no longer opens.
    recharge(30)
    skip(48)
    expect(listMails('齐天大圣')).toHaveLength(2)
  })

  test('after every day, also when the same award comes again', () => {
    for (let week = 1; week <= 3; week++) {
      recharge(6)
      skip(7 * 24)
    }
    const gifts = listMails('每日首充').map(mail => mail.gifts[0])
    expect(gifts).toEqual([5, 10, 10].map(count => [items.fairyCard, count]))
  })

  test('after the day on which the player has returned', () => {
    const { role } = guest
    guest.leave()
    skip(72)
    for (const delay of [0, 24]) {
      guest = new Guest(world, role)
      guest.leave()
      skip(delay)
      recharge(6)
      skip(72)
    }
    // After his second return the player pays one day late, so he only gets the free gift.
    const gains = listMails('欢迎回归').map(({ gifts }) => gifts[0][1])
    expect(gains).toEqual([3 * gains[1], expect.any(Number)])
  })
})
