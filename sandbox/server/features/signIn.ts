import { LevelType } from '../../../src/data/LevelType'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { WeekSignTemplateInfo } from '../../../src/data/templates/WeekSignTemplateList'
import {
  holidaySignReply,
  holidaySignRequest,
  signReply,
  signRequest,
} from '../../../src/features/welfare/welfareMessages'
import { ShowType } from '../../content/showTypes'
import { TIME_ZONE } from '../Calendar'
import { claim } from '../claims'
import { sendLetter } from '../letters'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sumUp } from './copies/awards'

const SUNDAY = 7

/** The days that the player has signed, of this week and of the holiday. */
const signedOf = perOwner((_role: Role) => ({ week: new Set<number>(), holiday: new Set<number>() }))
/** The days of the holiday on which the role was online, by their midnights. */
const visitsOf = perOwner((_role: Role) => new Set<number>())

/** Awards for players who come every day. */
export default function addSignIn(world: World) {
  world.loginData.addDaily('WEEK_SIGN_GET_AWARD', sendWeek)
  world.loginData.addDaily('HOLIDAY_SIGN_INFO', sendHoliday)
  world.answer(signRequest, signWeek)
  world.answer(holidaySignRequest, signHoliday)
  world.entered.listen(({ role }) => noteVisit(role))
  world.dayBegan.listen(() => {
    for (const { role } of world.activePlayers()) noteVisit(role)
    for (const role of world.roles.values()) {
      if (world.calendar.weekDay() === 1) endWeek(role)
      if (!isHoliday(world)) endHoliday(role)
    }
  })
}

function signWeek(player: ActivePlayer, { day }: { day: number }) {
  const { role } = player
  const { week } = signedOf(role)
  const { calendar } = role.world
  const today = calendar.weekDay()
  const row = findSign(role, day)
  const isEarly = !row || day > today
  const isFree = day === today || (calendar.hasDayJustBegun && day === today - 1)
  claim(player, {
    refusal:
      (isEarly && '不可领取') ||
      (week.has(day) && '已领取') ||
      (day === SUNDAY && !isWeekFull(role) && '周一至周六全部领完才能领取周日大礼'),
    price: isFree ? {} : { anyDiamonds: row?.fee },
    gifts: row?.awardList ?? [],
    markClaimed: () => week.add(day),
    sendState: sendWeek,
  })
}

function findSign({ self }: Role, day: number) {
  return rowsOf(WeekSignTemplateInfo).find(row => row.xianWei === self.xianwei && row.day === day)
}

/** Monday to Saturday are signed, which Sunday's gift requires. */
const isWeekFull = (role: Role) => signedOf(role).week.size === SUNDAY - 1

/** Mails Sunday's gift if the role could have claimed it on Sunday. */
function endWeek(role: Role) {
  const gifts = findSign(role, SUNDAY)?.awardList
  if (gifts && isWeekFull(role) && role.wasOnlineYesterday()) {
    sendLetter(role, { title: '每周签到', text: '周日大礼尚未领取，随信附上。', gifts })
  }
  signedOf(role).week.clear()
}

function sendWeek(player: ActivePlayer) {
  player.post(signReply, { days: [...signedOf(player.role).week] })
}

// ---- the holiday

function isHoliday({ calendar, openTime }: World) {
  const [month, day] = dateOf(calendar.midnight())
  const [openMonth, openDay] = dateOf(openTime)
  const isNewServer = openMonth > 10 || (openMonth === 10 && openDay > 7)
  return month === 10 && day <= 13 && !isNewServer
}

function noteVisit(role: Role) {
  const { world } = role
  if (isHoliday(world)) visitsOf(role).add(world.calendar.midnight())
}

/** Mails the awards that were reached and not claimed, and clears all for the next year. */
function endHoliday(role: Role) {
  const { holiday } = signedOf(role)
  const rows = holidayRows.filter((_, i) => i < countVisits(role) && !holiday.has(i + 1))
  if (rows.length > 0 && role.self.level >= LevelType.holidayLevel) {
    const gifts = sumUp(rows.flatMap(({ awardList }) => awardList))
    sendLetter(role, { title: rows[0].title, text: '国庆签到已结束，尚未领取的奖励随信附上。', gifts })
  }
  holiday.clear()
  visitsOf(role).clear()
}

function dateOf(seconds: number) {
  const date = new Date((seconds + TIME_ZONE * 3600) * 1000)
  return [date.getUTCMonth() + 1, date.getUTCDate()] as const
}

const holidayRows = rowsOf(OpenActivityTemplateInfo).filter(
  ({ showType }) => showType === ShowType.holidaySign,
)

function signHoliday(player: ActivePlayer, { templateId, day }: { templateId: number; day: number }) {
  const { holiday } = signedOf(player.role)
  const row = holidayRows[day - 1]
  claim(player, {
    refusal:
      ((row?.id !== templateId || day > countVisits(player.role)) && '不可领取') ||
      (holiday.has(day) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => holiday.add(day),
    sendState: sendHoliday,
  })
}

/** Always sends all days, since the client counts them. */
function sendHoliday(player: ActivePlayer) {
  const { role } = player
  const { holiday } = signedOf(role)
  const days = Array.from({ length: countVisits(role) }, (_, i) => i + 1)
  player.post(holidaySignReply, { days: days.map(day => ({ day, state: holiday.has(day) ? 2 : 1 })) })
}

const countVisits = (role: Role) => Math.min(7, visitsOf(role).size)
