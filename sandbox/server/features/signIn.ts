import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { WeekSignTemplateInfo } from '../../../src/data/templates/WeekSignTemplateList'
import {
  holidaySignReply,
  holidaySignRequest,
  signReply,
  signRequest,
} from '../../../src/features/welfare/welfareMessages'
import { TIME_ZONE } from '../Calendar'
import { claim } from '../claims'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import type { World } from '../World'

const SUNDAY = 7
const HOLIDAY_SIGN = 111

/** The days that are signed: of this week, and of the holiday. */
const signedOf = keep((_role: Role) => ({ week: new Set<number>(), holiday: new Set<number>() }))
/** The days of the holiday on which somebody was there, by their midnights. */
const visitsOf = keep((_role: Role) => new Set<number>())

/** Whoever comes every day is rewarded for it. */
export default function addSignIn(world: World) {
  world.ownData.addDaily('WEEK_SIGN_GET_AWARD', sendWeek)
  world.ownData.addDaily('HOLIDAY_SIGN_INFO', sendHoliday)
  world.answer(signRequest, signWeek)
  world.answer(holidaySignRequest, signHoliday)
  world.entered.follow(({ role }) => noteVisit(role))
  world.day.follow(() => {
    for (const { role } of world.playing()) noteVisit(role)
    if (world.calendar.weekDay() !== 1) return
    for (const role of world.roles.values()) signedOf(role).week.clear()
  })
}

function signWeek(player: Playing, { day }: { day: number }) {
  const { role } = player
  const { week } = signedOf(role)
  const today = role.world.calendar.weekDay()
  const row = rowsOf(WeekSignTemplateInfo).find(row => row.xianWei === role.self.xianwei && row.day === day)
  const isEarly = !row || day > today
  const isIncomplete = day === SUNDAY && week.size < SUNDAY - 1
  claim(player, {
    refusal:
      (isEarly && '不可领取') ||
      (week.has(day) && '已领取') ||
      (isIncomplete && '周一至周六全部领完才能领取周日大礼'),
    price: day < today ? { anyDiamonds: row?.fee } : {},
    gifts: row?.awardList ?? [],
    take: () => week.add(day),
    tell: sendWeek,
  })
}

function sendWeek(player: Playing) {
  player.post(signReply, { days: [...signedOf(player.role).week] })
}

// ---- the holiday

function noteVisit(role: Role) {
  const { calendar, openTime } = role.world
  const today = calendar.midnight()
  const [month, day] = dateOf(today)
  const [openMonth, openDay] = dateOf(openTime)
  const isNewServer = openMonth > 10 || (openMonth === 10 && openDay > 7)
  if (month === 10 && day <= 13 && !isNewServer) visitsOf(role).add(today)
}

function dateOf(seconds: number) {
  const date = new Date((seconds + TIME_ZONE * 3600) * 1000)
  return [date.getUTCMonth() + 1, date.getUTCDate()] as const
}

function signHoliday(player: Playing, { templateId, day }: { templateId: number; day: number }) {
  const { holiday } = signedOf(player.role)
  const row = rowsOf(OpenActivityTemplateInfo).filter(row => row.showType === HOLIDAY_SIGN)[day - 1]
  claim(player, {
    refusal:
      ((row?.id !== templateId || day > countVisits(player)) && '不可领取') || (holiday.has(day) && '已领取'),
    gifts: row?.awardList ?? [],
    take: () => holiday.add(day),
    tell: sendHoliday,
  })
}

/** All days that he has reached, each time: the client counts them. */
function sendHoliday(player: Playing) {
  const { holiday } = signedOf(player.role)
  const days = Array.from({ length: countVisits(player) }, (_, i) => i + 1)
  player.post(holidaySignReply, { days: days.map(day => ({ day, state: holiday.has(day) ? 2 : 1 })) })
}

const countVisits = ({ role }: Playing) => Math.min(7, visitsOf(role).size)
