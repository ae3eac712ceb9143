import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { DailyFirstRechargeTemplateInfo } from '../../../src/data/templates/DailyFirstRechargeTemplateList'
import { DIAMONDS_BACK, SCORE_PER_YUAN } from '../../../src/data/templates/PayTemplateList'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { dailyRechargeReply, dailyRechargeRequest } from '../../../src/features/welfare/openMessages'
import { ReturnGiftInfo } from '../../../src/features/welfare/ReturnGiftInfo'
import { returnGiftRequest } from '../../../src/features/welfare/welfareMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { clientTables } from '../clientTables'
import type { Gift } from '../Inventory'
import { sendLetter } from '../letters'
import { countMoney } from '../money'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'
import { sendClaims } from './openDays'

const WEEK_DAYS = [1, 2, 3, 4, 5, 6, 7]
const RETURN_AWARD_TYPE = 6
const DOUBLE_GIFT = 2
const DAY = 24 * 3600
const LONG_ABSENCE = 2 * DAY

const tierSums = [...new Set(rowsOf(DailyFirstRechargeTemplateInfo).map(({ condition }) => condition))]

const rechargesOf = perOwner((_role: Role) => ({
  /** How often each tier was claimed, by week day. */
  taken: new Map(WEEK_DAYS.map(day => [day, tierSums.map(() => 0)])),
  today: new Set<number>(),
}))
/** The role's last return, and the gifts for it. */
const returnOf = perOwner((_role: Role) => ({ gift: new ReturnGiftInfo() }))

/** Gifts for players who pay today, and for those who return after a long absence. */
export default function addRecharges(world: World) {
  world.loginData.addDaily('DAILY_FIRST_RECHARGE_INFO', sendTiers)
  world.loginData.addDaily('RETURNGIFT_INFO', sendReturn)
  world.entered.listen(({ role }) => noteReturn(role))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      if (world.calendar.serverDay === 2) refundFirstDay(role)
      sendTiersLeft(role)
      sendReturnGiftLeft(role)
    }
    // A player who came back in the day's first second keeps the whole day for his gift.
    const isOld = (role: Role) => returnOf(role).gift.backTime < world.calendar.midnight()
    for (const { role } of world.activePlayers()) if (isOld(role)) startReturnDay(role)
  })
  // The new amount of money was sent before; these replies update the open windows.
  world.paid.listen(({ id }) => {
    const player = world.findPlayer(id)
    if (player) for (const send of [sendReturn, sendTiers, sendClaims]) send(player)
  })
  world.answer(dailyRechargeRequest, takeTier)
  world.answer(returnGiftRequest, takeReturnGift)
}

function countToday(role: Role) {
  return countMoney(role, 'recharged') - totalBefore(role, 0)
}

/** Only right after midnight. */
function countYesterday(role: Role) {
  return totalBefore(role, 0) - totalBefore(role, 1)
}

/** All payments before a day began. `day` counts back from today, which is 0. */
const totalBefore = (role: Role, day: number) => role.self.money.chongZhiScore[day]?.score ?? 0

/** Diamonds that were paid for on the server's first day are given once more. */
function refundFirstDay(role: Role) {
  const diamonds = Math.floor(countMoney(role, 'recharged') / SCORE_PER_YUAN) * DIAMONDS_BACK
  if (diamonds === 0) return
  sendLetter(role, { title: '预充送钻', text: '首日充值返还，请查收。', gifts: [[items.diamond, diamonds]] })
}

// ---- the tiers of a day

function takeTier(player: ActivePlayer, { condition }: { condition: number }) {
  const { role } = player
  const { today } = rechargesOf(role)
  const weekDay = role.world.calendar.weekDay()
  const row = findTier(role, condition, weekDay)
  claim(player, {
    refusal:
      ((!row || countToday(role) < condition) && '未达到领取条件') || (today.has(condition) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => {
      countTier(role, condition, weekDay)
      announce(role.world.activePlayers(), NoticeType.dailyPayment, [role.self.nick, condition])
    },
    sendState: sendTiers,
  })
}

/** The award depends on how often the tier was claimed on this week day. */
function findTier(role: Role, condition: number, weekDay: number) {
  const times = rechargesOf(role).taken.get(weekDay)![tierSums.indexOf(condition)] ?? 0
  return clientTables.dailyFirstRechargeTemplateList.getAward(condition, weekDay, times + 1)
}

function countTier(role: Role, condition: number, weekDay: number) {
  const { taken, today } = rechargesOf(role)
  taken.get(weekDay)![tierSums.indexOf(condition)]++
  today.add(condition)
}

/** Mails yesterday's tiers that were reached and not claimed. */
function sendTiersLeft(role: Role) {
  const { calendar } = role.world
  const { today } = rechargesOf(role)
  const yesterday = calendar.weekDay(calendar.midnight() - 1)
  for (const condition of tierSums) {
    const row = findTier(role, condition, yesterday)
    if (!row || today.has(condition) || countYesterday(role) < condition) continue
    countTier(role, condition, yesterday)
    const text = `昨日累充${condition / SCORE_PER_YUAN}元的奖励尚未领取，随信附上。`
    sendLetter(role, { title: '每日首充', text, gifts: row.awardList })
  }
  today.clear()
}

function sendTiers(player: ActivePlayer) {
  const { taken, today } = rechargesOf(player.role)
  const weekDays = [...taken].map(([day, counts]) => ({ day, counts: counts.map(count => count + 1) }))
  player.post(dailyRechargeReply, { weekDays, claimed: [...today] })
}

// ---- players who return

/** A return counts until the end of its day, also after another login. */
function noteReturn(role: Role) {
  const { leftAt, world } = role
  const { clock, calendar } = world
  if (returnOf(role).gift.backTime >= calendar.midnight()) return
  const isLong = leftAt > 0 && clock.seconds - leftAt >= LONG_ABSENCE
  startReturnDay(role, isLong ? leftAt : clock.seconds)
}

function startReturnDay(role: Role, lastTimeOnLine = role.world.clock.seconds) {
  const backTime = role.world.clock.seconds
  returnOf(role).gift = filled(ReturnGiftInfo, { lastTimeOnLine, backTime })
}

function takeReturnGift(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const { gift } = returnOf(role)
  const isDouble = id === DOUBLE_GIFT
  const gifts = listReturnGifts(role, isDouble ? 2 : 1)
  claim(player, {
    refusal:
      ((gifts.length === 0 || (isDouble && countToday(role) <= 0)) && '未达到领取条件') ||
      ((isDouble ? gift.isRightGetAward : gift.isLeftGetAward) !== 0 && '已领取'),
    gifts,
    markClaimed: () => Object.assign(gift, isDouble ? { isRightGetAward: 1 } : { isLeftGetAward: 1 }),
    sendState: sendReturn,
  })
}

/** Empty if the absence was short, or if the role has no immortal rank. */
function listReturnGifts(role: Role, factor: number): Gift[] {
  const { backTime, lastTimeOnLine } = returnOf(role).gift
  const row = rowsOf(AwardTemplateInfo).filter(({ type }) => type === RETURN_AWARD_TYPE)[
    role.self.xianwei - 2
  ]
  if (!row || backTime - lastTimeOnLine < LONG_ABSENCE) return []
  const things = [[items.experience, Number(row.condition)], ...row.awardList]
  return things.map(([thing = 0, count = 0]) => [thing, count * factor])
}

/**
 * Mails the gifts that the role could have claimed on the day of its return. The double one needs a payment on that
 * day.
 */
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

function sendReturn(player: ActivePlayer) {
  player.send(ProtocolCodes.RETURNGIFT_INFO, out => returnOf(player.role).gift.writeTo(out))
}
