import { LevelType } from '../../../src/data/LevelType'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { WeekSignTemplateInfo } from '../../../src/data/templates/WeekSignTemplateList'
import {
  holidaySignReply,
  holidaySignRequest,
  signedDaysReply,
  signInRequest,
} from '../../../src/features/welfare/welfareMessages'
import { ShowType } from '../../content/showTypes'
import { isAfterHoliday, localDate } from '../Calendar'
import { claim } from '../claims'
import { sumUp } from '../goods'
import { sendMail } from '../mails'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const MONDAY = 1
const SUNDAY = 7

const signInsOf = perOwner((_role: Role) => ({
  /** The days of this week for which the player has signed in. */
  week: new Set<number>(),
  /** The holiday gifts that were claimed, from 1 to 7. */
  holiday: new Set<number>(),
  /** The days of the holiday on which the role was online, by their midnights. Each of them unlocks one more gift. */
  holidayVisits: new Set<number>(),
}))

/** Awards for players who come every day: in each week, and in the October holiday. */
export default function addSignIn(world: World) {
  world.loginData.addDaily('WEEK_SIGN_GET_AWARD', sendSignedDays)
  world.loginData.addDaily('HOLIDAY_SIGN_INFO', sendHolidayGifts)
  world.answer(signInRequest, signInForDay)
  world.answer(holidaySignRequest, claimHolidayGift)
  world.playerEntered.listen(({ role }) => recordHolidayVisit(role))
  world.dayBegan.listen(() => {
    for (const { role } of world.activePlayers()) recordHolidayVisit(role)
    for (const role of world.roles.values()) {
      if (world.calendar.weekDay() === MONDAY) endWeek(role)
      if (!isHolidaySignInOpen(world)) endHoliday(role)
    }
  })
}

// ---- the week

/** Signing in for the present day is free. A missed day costs diamonds. */
function signInForDay(player: ActivePlayer, { day }: { day: number }) {
  const { role } = player
  const { week } = signInsOf(role)
  const { calendar } = role.world
  const today = calendar.weekDay()
  const row = findWeekRow(role, day)
  const isTooEarly = !row || day > today
  const isFree = day === today || (calendar.hasDayJustBegun && day === today - 1)
  claim(player, {
    refusal:
      (isTooEarly && '不可领取') ||
      (week.has(day) && '已领取') ||
      (day === SUNDAY && !hasReachedSundayGift(role) && '周一至周六全部领完才能领取周日大礼'),
    price: isFree ? {} : { anyDiamonds: row?.fee },
    gifts: row?.awardList ?? [],
    markClaimed: () => week.add(day),
    sendState: sendSignedDays,
  })
}

/** Finds the sign-in gift of a day of the week. It depends on the immortal rank. */
function findWeekRow({ self }: Role, day: number) {
  return rowsOf(WeekSignTemplateInfo).find(row => row.xianWei === self.xianwei && row.day === day)
}

/** Sunday's gift requires all other days of the week. */
function hasReachedSundayGift(role: Role) {
  return signInsOf(role).week.size === SUNDAY - 1
}

/** Mails Sunday's gift if the role could have claimed it on Sunday. */
function endWeek(role: Role) {
  const gifts = findWeekRow(role, SUNDAY)?.awardList
  if (gifts && hasReachedSundayGift(role) && role.wasOnlineYesterday()) {
    sendMail(role, { title: '每周签到', text: '周日大礼尚未领取，随信附上。', gifts })
  }
  signInsOf(role).week.clear()
}

function sendSignedDays(player: ActivePlayer) {
  player.post(signedDaysReply, { days: [...signInsOf(player.role).week] })
}

// ---- the holiday

const holidayRows = rowsOf(OpenActivityTemplateInfo).filter(
  ({ showType }) => showType === ShowType.holidaySign,
)
/** The `state` of a gift. */
const HolidayGift = { reached: 1, claimed: 2 }

/** `Date` counts months from 0. */
const OCTOBER = 9
/** Players can sign in until this day of October, longer than the holiday. */
const LAST_SIGN_IN_DAY = 13

/**
 * Whether players can sign in for the holiday. They cannot on servers that opened after it. The client has the same
 * rule.
 */
function isHolidaySignInOpen({ calendar, openTime }: World) {
  const today = localDate(calendar.midnight())
  const isInTime = today.getUTCMonth() === OCTOBER && today.getUTCDate() <= LAST_SIGN_IN_DAY
  return isInTime && !isAfterHoliday(openTime)
}

function recordHolidayVisit(role: Role) {
  const { world } = role
  if (isHolidaySignInOpen(world)) signInsOf(role).holidayVisits.add(world.calendar.midnight())
}

function countReachedHolidayGifts(role: Role) {
  return Math.min(holidayRows.length, signInsOf(role).holidayVisits.size)
}

function claimHolidayGift(player: ActivePlayer, { templateId, day }: { templateId: number; day: number }) {
  const { holiday } = signInsOf(player.role)
  const row = holidayRows[day - 1]
  const isReached = row?.id === templateId && day <= countReachedHolidayGifts(player.role)
  claim(player, {
    refusal: (!isReached && '不可领取') || (holiday.has(day) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => holiday.add(day),
    sendState: sendHolidayGifts,
  })
}

/** Mails the gifts that were reached and not claimed, and clears all for the next year. */
function endHoliday(role: Role) {
  const { holiday, holidayVisits } = signInsOf(role)
  const reached = holidayRows.slice(0, countReachedHolidayGifts(role))
  const unclaimed = reached.filter((_, i) => !holiday.has(i + 1))
  const canSignIn = role.self.level >= LevelType.holidayLevel
  if (unclaimed.length > 0 && canSignIn) mailHolidayGifts(role, unclaimed)
  holiday.clear()
  holidayVisits.clear()
}

function mailHolidayGifts(role: Role, rows: readonly OpenActivityTemplateInfo[]) {
  const [{ title }] = rows
  const gifts = sumUp(rows.flatMap(({ awardList }) => awardList))
  sendMail(role, { title, text: '国庆签到已结束，尚未领取的奖励随信附上。', gifts })
}

/** Sends all holiday gifts that the player has reached, also claimed ones, since the client counts them. */
function sendHolidayGifts(player: ActivePlayer) {
  const { role } = player
  const { holiday } = signInsOf(role)
  const days = Array.from({ length: countReachedHolidayGifts(role) }, (_, i) => i + 1)
  player.post(holidaySignReply, {
    days: days.map(day => ({ day, state: holiday.has(day) ? HolidayGift.claimed : HolidayGift.reached })),
  })
}
