import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardTemplateInfo, AwardType } from '../../../src/data/templates/AwardTemplateList'
import { DailyFirstRechargeTemplateInfo } from '../../../src/data/templates/DailyFirstRechargeTemplateList'
import { DIAMONDS_BACK_PER_YUAN, SCORE_PER_YUAN } from '../../../src/data/templates/PayTemplateList'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { dailyRechargeReply, dailyRechargeRequest } from '../../../src/features/welfare/openMessages'
import { ReturnGiftInfo } from '../../../src/features/welfare/ReturnGiftInfo'
import { ReturnGift, returnGiftRequest } from '../../../src/features/welfare/welfareMessages'
import { filled } from '../../../src/net/wire'
import { items } from '../../content/ids'
import { DAY } from '../Clock'
import { claim, mailUnclaimed } from '../claims'
import { clientTables } from '../clientTables'
import type { Gift } from '../Inventory'
import { sendMail } from '../mails'
import { countMoney } from '../money'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sendClaimedAwards } from './openDays'

const WEEK_DAYS = [1, 2, 3, 4, 5, 6, 7]

/** A player who pays one of these sums on one day gets a gift. They are scores (`SCORE_PER_YUAN`). */
const tiers = [...new Set(rowsOf(DailyFirstRechargeTemplateInfo).map(({ condition }) => condition))]

const tierClaimsOf = perOwner((_role: Role) => ({
  /** How often the gift of each recharge tier was claimed on each day of the week, in the order of `tiers`. */
  countsByWeekDay: new Map(WEEK_DAYS.map(day => [day, tiers.map(() => 0)])),
  /** The recharge tiers whose gift was claimed today. */
  today: new Set<number>(),
}))

/** Gifts for players who pay today, and for those who return after a long absence. */
export default function addRecharges(world: World) {
  world.loginData.addDaily('DAILY_FIRST_RECHARGE_INFO', sendTierClaims)
  world.loginData.addDaily('RETURNGIFT_INFO', sendReturnGifts)
  world.answer(dailyRechargeRequest, claimTierGift)
  world.answer(returnGiftRequest, claimReturnGift)
  world.playerEntered.listen(({ role }) => recordReturn(role))
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      if (world.calendar.serverDay === 2) refundFirstDay(role)
      mailUnclaimedTiers(role)
      mailUnclaimedReturnGifts(role)
    }
    for (const { role } of world.activePlayers()) {
      // The server's day begins one second late. A player who has returned within that second keeps his gift for the
      // whole day.
      const hasReturnedToday = lastReturnOf(role).gift.backTime >= world.calendar.midnight()
      if (!hasReturnedToday) startReturnDay(role)
    }
  })
  // The client already knows the new amount of money. These replies update the open panels.
  world.paid.listen(({ id }) => {
    const player = world.findPlayer(id)
    if (!player) return
    sendReturnGifts(player)
    sendTierClaims(player)
    sendClaimedAwards(player)
  })
}

function sumPaidToday(role: Role) {
  return countMoney(role, 'recharged') - sumPaidBefore(role, 0)
}

/** At midnight this is only correct after `dayEnded`, which records the total payments up to the new day. */
function sumPaidYesterday(role: Role) {
  return sumPaidBefore(role, 0) - sumPaidBefore(role, 1)
}

/** All payments before a day began. `daysAgo` is 0 for today. */
function sumPaidBefore(role: Role, daysAgo: number) {
  return role.self.money.chongZhiScore[daysAgo]?.score ?? 0
}

/** Mails the diamonds that players get back for their payments on the server's first day. */
function refundFirstDay(role: Role) {
  const diamonds = Math.floor(countMoney(role, 'recharged') / SCORE_PER_YUAN) * DIAMONDS_BACK_PER_YUAN
  if (diamonds === 0) return
  sendMail(role, { title: '预充送钻', text: '首日充值返还，请查收。', gifts: [[items.diamond, diamonds]] })
}

// ---- gifts for the payments of a day

function claimTierGift(player: ActivePlayer, { condition: tier }: { condition: number }) {
  const { role } = player
  const { today } = tierClaimsOf(role)
  const weekDay = role.world.calendar.weekDay()
  const row = findTierRow(role, tier, weekDay)
  const isReached = row !== undefined && sumPaidToday(role) >= tier
  claim(player, {
    refusal: (!isReached && '未达到领取条件') || (today.has(tier) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => {
      markTierClaimed(role, tier, weekDay)
      announce(role.world.activePlayers(), NoticeType.dailyPayment, [role.self.nick, tier])
    },
    sendState: sendTierClaims,
  })
}

/** The gift of a recharge tier depends on how often the role has already claimed it on this day of the week. */
function findTierRow(role: Role, tier: number, weekDay: number) {
  const counts = tierClaimsOf(role).countsByWeekDay.get(weekDay)!
  const claimCount = counts[tiers.indexOf(tier)] ?? 0
  return clientTables.dailyFirstRechargeTemplateList.getAward(tier, weekDay, claimCount + 1)
}

function markTierClaimed(role: Role, tier: number, weekDay: number) {
  const { countsByWeekDay, today } = tierClaimsOf(role)
  countsByWeekDay.get(weekDay)![tiers.indexOf(tier)]++
  today.add(tier)
}

/** Mails the gifts for yesterday's payments that the role has reached and not claimed. */
function mailUnclaimedTiers(role: Role) {
  const { calendar } = role.world
  const { today: claimedYesterday } = tierClaimsOf(role)
  const yesterday = calendar.weekDay(calendar.midnight() - 1)
  for (const tier of tiers) {
    const row = findTierRow(role, tier, yesterday)
    if (!row || claimedYesterday.has(tier) || sumPaidYesterday(role) < tier) continue
    markTierClaimed(role, tier, yesterday)
    const text = `昨日累充${tier / SCORE_PER_YUAN}元的奖励尚未领取，随信附上。`
    sendMail(role, { title: '每日首充', text, gifts: row.awardList })
  }
  claimedYesterday.clear()
}

function sendTierClaims(player: ActivePlayer) {
  const { countsByWeekDay, today } = tierClaimsOf(player.role)
  const weekDays = [...countsByWeekDay].map(([day, claimCounts]) => {
    const nextGiftNumbers = claimCounts.map(count => count + 1)
    return { day, counts: nextGiftNumbers }
  })
  player.post(dailyRechargeReply, { weekDays, claimed: [...today] })
}

// ---- gifts for players who return

const FIRST_REWARDED_IMMORTAL_RANK = 2
const LONG_ABSENCE = 2 * DAY

/** The role's last return to the game: when it came back, when it had left, and which gifts it has claimed for it. */
const lastReturnOf = perOwner((_role: Role) => ({ gift: new ReturnGiftInfo() }))

/** Records the first login of a day as the return. Later logins on the same day do not change it. */
function recordReturn(role: Role) {
  const { leftAt, world } = role
  const { clock, calendar } = world
  if (lastReturnOf(role).gift.backTime >= calendar.midnight()) return
  const wasLongAway = leftAt > 0 && clock.seconds - leftAt >= LONG_ABSENCE
  startReturnDay(role, wasLongAway ? leftAt : clock.seconds)
}

function startReturnDay(role: Role, lastTimeOnLine = role.world.clock.seconds) {
  const backTime = role.world.clock.seconds
  lastReturnOf(role).gift = filled(ReturnGiftInfo, { lastTimeOnLine, backTime })
}

function claimReturnGift(player: ActivePlayer, { id }: { id: number }) {
  if (id === ReturnGift.double) claimDoubleReturnGift(player)
  else claimSingleReturnGift(player)
}

function claimSingleReturnGift(player: ActivePlayer) {
  const { gift } = lastReturnOf(player.role)
  const gifts = listReturnGifts(player.role, 1)
  claim(player, {
    refusal: (gifts.length === 0 && '未达到领取条件') || (gift.isLeftGetAward === 1 && '已领取'),
    gifts,
    markClaimed: () => (gift.isLeftGetAward = 1),
    sendState: sendReturnGifts,
  })
}

/** The double gift needs a payment on the day of the return. */
function claimDoubleReturnGift(player: ActivePlayer) {
  const { gift } = lastReturnOf(player.role)
  const gifts = listReturnGifts(player.role, 2)
  const isReached = gifts.length > 0 && sumPaidToday(player.role) > 0
  claim(player, {
    refusal: (!isReached && '未达到领取条件') || (gift.isRightGetAward === 1 && '已领取'),
    gifts,
    markClaimed: () => (gift.isRightGetAward = 1),
    sendState: sendReturnGifts,
  })
}

/** Empty if the absence was short, or if the role has no immortal rank. */
function listReturnGifts(role: Role, factor: number): Gift[] {
  const { backTime, lastTimeOnLine } = lastReturnOf(role).gift
  const rows = rowsOf(AwardTemplateInfo).filter(({ type }) => type === AwardType.returnGift)
  const row = rows[role.self.xianwei - FIRST_REWARDED_IMMORTAL_RANK]
  if (!row || backTime - lastTimeOnLine < LONG_ABSENCE) return []
  const experience = Number(row.condition)
  const gifts = [[items.experience, experience], ...row.awardList]
  return gifts.map(([id, count]) => [id, count * factor])
}

/** Mails the gifts that the role could have claimed on the day of its return. */
function mailUnclaimedReturnGifts(role: Role) {
  const { calendar } = role.world
  const { backTime, isLeftGetAward, isRightGetAward } = lastReturnOf(role).gift
  const hasReturnedYesterday = calendar.midnight(backTime) === calendar.midnight() - DAY
  if (!hasReturnedYesterday) return
  const gifts = [
    ...(isLeftGetAward === 0 ? listReturnGifts(role, 1) : []),
    ...(isRightGetAward === 0 && sumPaidYesterday(role) > 0 ? listReturnGifts(role, 2) : []),
  ]
  mailUnclaimed(role, { title: '欢迎回归', rewards: '回归好礼', gifts })
}

function sendReturnGifts(player: ActivePlayer) {
  player.send(ProtocolCodes.RETURNGIFT_INFO, out => lastReturnOf(player.role).gift.writeTo(out))
}
