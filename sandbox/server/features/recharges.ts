import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { DailyFirstRechargeTemplateInfo } from '../../../src/data/templates/DailyFirstRechargeTemplateList'
import { DIAMONDS_BACK, SCORE_PER_YUAN } from '../../../src/data/templates/PayTemplateList'
import { dailyRechargeReply, dailyRechargeRequest } from '../../../src/features/welfare/openMessages'
import { ReturnGiftInfo } from '../../../src/features/welfare/ReturnGiftInfo'
import { returnGiftRequest } from '../../../src/features/welfare/welfareMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { clientTables } from '../clientTables'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import { sendLetter } from '../letters'
import { countMoney } from '../money'
import { announce } from '../notices'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'
import { sendClaims } from './openDays'

const WEEK_DAYS = [1, 2, 3, 4, 5, 6, 7]
const RETURN_GIFT = 6
const DOUBLE_GIFT = 2
const DAY = 24 * 3600
const LONG_ABSENCE = 2 * DAY

const conditions = [...new Set(rowsOf(DailyFirstRechargeTemplateInfo).map(({ condition }) => condition))]

const rechargesOf = keep((_role: Role) => ({
  /** How often each tier was taken, by week day. */
  taken: new Map(WEEK_DAYS.map(day => [day, conditions.map(() => 0)])),
  today: new Set<number>(),
}))
/** How he came back. */
const returnOf = keep((_role: Role) => ({ gift: new ReturnGiftInfo() }))

/** Gifts for those who pay on this day, and for those who come back. */
export default function addRecharges(world: World) {
  world.ownData.addDaily('DAILY_FIRST_RECHARGE_INFO', sendTiers)
  world.ownData.addDaily('RETURNGIFT_INFO', sendReturn)
  world.entered.follow(({ role }) => noteReturn(role))
  world.day.follow(() => {
    for (const role of world.roles.values()) {
      if (world.calendar.openDay === 2) giveBack(role)
      sendTiersLeft(role)
      sendReturnGiftLeft(role)
    }
    // Who came back in its first second has the whole day for his gift.
    const isOld = (role: Role) => returnOf(role).gift.backTime < world.calendar.midnight()
    for (const { role } of world.playing()) if (isOld(role)) startDay(role)
  })
  // The money was told before; open windows look at it now.
  world.paid.follow(({ id }) => {
    const player = world.findPlayer(id)
    if (player) for (const send of [sendReturn, sendTiers, sendClaims]) send(player)
  })
  world.answer(dailyRechargeRequest, takeTier)
  world.answer(returnGiftRequest, takeReturnGift)
}

function countToday(role: Role) {
  return countMoney(role, 'recharged') - totalBefore(role, 0)
}

/** For the first moment of a day: money knows by then with how much it begins. */
function countYesterday(role: Role) {
  return totalBefore(role, 0) - totalBefore(role, 1)
}

/** All that he had ever paid when a day began, so many days ago. */
const totalBefore = (role: Role, day: number) => role.self.money.chongZhiScore[day]?.score ?? 0

/** What was paid by the end of a server's first day comes back in diamonds. */
function giveBack(role: Role) {
  const diamonds = Math.floor(countMoney(role, 'recharged') / SCORE_PER_YUAN) * DIAMONDS_BACK
  if (diamonds === 0) return
  sendLetter(role, { title: '预充送钻', text: '首日充值返还，请查收。', gifts: [[items.diamond, diamonds]] })
}

// ---- the tiers of a day

function takeTier(player: Playing, { condition }: { condition: number }) {
  const { role } = player
  const { today } = rechargesOf(role)
  const weekDay = role.world.calendar.weekDay()
  const row = findTier(role, condition, weekDay)
  claim(player, {
    refusal:
      ((!row || countToday(role) < condition) && '未达到领取条件') || (today.has(condition) && '已领取'),
    gifts: row?.awardList ?? [],
    take: () => {
      noteTier(role, condition, weekDay)
      announce(role.world.playing(), 102, [role.self.nick, condition])
    },
    tell: sendTiers,
  })
}

/** What it brings him this time. */
function findTier(role: Role, condition: number, weekDay: number) {
  const times = rechargesOf(role).taken.get(weekDay)![conditions.indexOf(condition)] ?? 0
  return clientTables.dailyFirstRechargeTemplateList.getAward(condition, weekDay, times + 1)
}

function noteTier(role: Role, condition: number, weekDay: number) {
  const { taken, today } = rechargesOf(role)
  taken.get(weekDay)![conditions.indexOf(condition)]!++
  today.add(condition)
}

/** What he has reached and not asked for by midnight. */
function sendTiersLeft(role: Role) {
  const { calendar } = role.world
  const { today } = rechargesOf(role)
  const yesterday = calendar.weekDay(calendar.midnight() - 1)
  for (const condition of conditions) {
    const row = findTier(role, condition, yesterday)
    if (!row || today.has(condition) || countYesterday(role) < condition) continue
    noteTier(role, condition, yesterday)
    const text = `昨日累充${condition / SCORE_PER_YUAN}元的奖励尚未领取，随信附上。`
    sendLetter(role, { title: '每日首充', text, gifts: row.awardList })
  }
  today.clear()
}

function sendTiers(player: Playing) {
  const { taken, today } = rechargesOf(player.role)
  const weekDays = [...taken].map(([day, counts]) => ({ day, counts: counts.map(count => count + 1) }))
  player.post(dailyRechargeReply, { weekDays, claimed: [...today] })
}

// ---- those who come back

/** The same absence is told until its day ends. */
function noteReturn(role: Role) {
  const { leftAt, world } = role
  const { clock, calendar } = world
  if (returnOf(role).gift.backTime >= calendar.midnight()) return
  const isLong = leftAt > 0 && clock.seconds - leftAt >= LONG_ABSENCE
  startDay(role, isLong ? leftAt : clock.seconds)
}

function startDay(role: Role, lastTimeOnLine = role.world.clock.seconds) {
  const backTime = role.world.clock.seconds
  returnOf(role).gift = filled(ReturnGiftInfo, { lastTimeOnLine, backTime })
}

function takeReturnGift(player: Playing, { id }: { id: number }) {
  const { role } = player
  const { gift } = returnOf(role)
  const isDouble = id === DOUBLE_GIFT
  const gifts = listReturnGifts(role, isDouble ? 2 : 1)
  claim(player, {
    refusal:
      ((gifts.length === 0 || (isDouble && countToday(role) <= 0)) && '未达到领取条件') ||
      ((isDouble ? gift.isRightGetAward : gift.isLeftGetAward) !== 0 && '已领取'),
    gifts,
    take: () => Object.assign(gift, isDouble ? { isRightGetAward: 1 } : { isLeftGetAward: 1 }),
    tell: sendReturn,
  })
}

/** Who was not away for long, or has no rank, gets nothing. */
function listReturnGifts(role: Role, factor: number): Gift[] {
  const { backTime, lastTimeOnLine } = returnOf(role).gift
  const row = rowsOf(AwardTemplateInfo).filter(({ type }) => type === RETURN_GIFT)[role.self.xianwei - 2]
  if (!row || backTime - lastTimeOnLine < LONG_ABSENCE) return []
  const things = [[items.experience, Number(row.condition)], ...row.awardList]
  return things.map(([thing = 0, count = 0]) => [thing, count * factor])
}

/** What somebody could have taken on the day of his return; the double one is for those who have paid. */
function sendReturnGiftLeft(role: Role) {
  const { calendar } = role.world
  const { backTime, isLeftGetAward, isRightGetAward } = returnOf(role).gift
  if (calendar.midnight(backTime) !== calendar.midnight() - DAY) return
  const gifts = [
    ...(isLeftGetAward === 0 ? listReturnGifts(role, 1) : []),
    ...(isRightGetAward === 0 && countYesterday(role) > 0 ? listReturnGifts(role, 2) : []),
  ]
  if (gifts.length === 0) return
  sendLetter(role, {
    title: '欢迎回归',
    text: '昨日的回归好礼尚未领取，随信附上。',
    gifts: sumUp(gifts),
  })
}

function sendReturn(player: Playing) {
  player.send(ProtocolCodes.RETURNGIFT_INFO, out => returnOf(player.role).gift.writeTo(out))
}
