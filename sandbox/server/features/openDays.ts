import { LevelType } from '../../../src/data/LevelType'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { SCORE_PER_YUAN } from '../../../src/data/templates/PayTemplateList'
import { OpenSelfInfo } from '../../../src/features/welfare/OpenSelfInfo'
import * as messages from '../../../src/features/welfare/openMessages'
import { filled } from '../../../src/net/wire'
import { companions, companionsByWeekday } from '../../content/companions'
import { ShowType } from '../../content/showTypes'
import { claim } from '../claims'
import { clubsOf } from '../clubs'
import { sendLetter } from '../letters'
import { countMoney } from '../money'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import type { World } from '../World'
import { sumUp } from './copies/awards'
import { getRanking } from './rankings'

/** Companion types, in the order of their races. */
const RACED_COMPANIONS = companionsByWeekday.map(kind => companions[kind].type)
/** Up to this day of the server, payments count for the first awards. */
const LAST_RECHARGE_DAY = 2
/** Up to this day of the server, the client shows the races. */
const LAST_RACE_DAY = 7
const LAST_LOGIN_GIFT = 7
const HOUR = 3600
/** The rank races pay after these days of the server, by the ranking of ten minutes to midnight. */
const PAYDAYS = [3, 7]
const LAST_RANKING_TIME = 24 * HOUR - 600

/** When each row was claimed, in seconds, by row id. */
const claimsOf = perOwner((_role: Role) => new Map<number, number>())
const loginGiftsOf = perOwner((_role: Role) => new Set<number>())

/** Races, gifts and goals of a server's first days. */
export default function addOpenDays(world: World) {
  world.loginData.addDaily('OPEN_SELFINFO_UPDATE', sendClaims)
  world.loginData.addDaily('LOGINGIFT_INFO_UPDATE', sendLoginGifts)
  world.loginData.addDaily('WAI_XING_CHONG_JIE_INFO', sendRush)
  world.answer(messages.openAwardRequest, takeOpenAward)
  world.answer(messages.loginGiftRequest, takeLoginGift)
  world.answer(messages.rushRequest, takeRush)
  world.deedDone.listen((player, deed) => {
    if (deed === 'star') sendRush(player)
  })
  scheduleRankings(world)
  world.hourBegan.listen(() => scheduleRankings(world))
  world.dayBegan.listen(() => {
    payRankRaces(world)
    for (const role of world.roles.values()) {
      sendRechargeGiftsLeft(role)
      sendRaceGiftsLeft(role)
      sendLastLoginGift(role)
    }
  })
}

function runsToday({ calendar }: World, row: OpenActivityTemplateInfo) {
  const { serverDay } = calendar
  const isInTime = serverDay >= row.openServerBegin && serverDay < row.openServerEnd
  return isInTime && (row.weeks === 0 || row.weeks === calendar.weekDay())
}

// ---- races, and the first payments

function takeOpenAward(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const row = rowsOf(OpenActivityTemplateInfo).find(row => row.id === id)
  const claims = claimsOf(role)
  claim(player, {
    refusal:
      ((!row || !runsToday(role.world, row) || !isReached(role, row)) && '未达到领取条件') ||
      (claims.has(id) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => claims.set(id, role.world.clock.seconds),
    sendState: sendClaims,
  })
}

function isReached(role: Role, row: OpenActivityTemplateInfo) {
  if (row.showType !== ShowType.recharge) return hasStars(role, row)
  const goal = row.conditionList[0]?.[0] ?? Number.POSITIVE_INFINITY
  return role.world.calendar.serverDay <= LAST_RECHARGE_DAY && countRecharge(role) >= goal
}

/** Each race is about one type of companion. The rush names the type in its condition. */
function hasStars(role: Role, { showType, conditionList: [goal = []] }: OpenActivityTemplateInfo) {
  const type = showType === ShowType.rush ? goal[0] : RACED_COMPANIONS[showType - ShowType.firstRace]
  const stars = goal.at(-1) ?? Number.POSITIVE_INFINITY
  return type !== undefined && (starsOf(role).get(type) ?? 0) >= stars
}

/** Mails the awards of races and rushes that are over, if the role has reached and not claimed them. */
function sendRaceGiftsLeft(role: Role) {
  const { calendar, clock } = role.world
  const { serverDay } = calendar
  if (serverDay - 1 > LAST_RACE_DAY || role.self.level < LevelType.openLevel) return
  const yesterday = calendar.weekDay(calendar.midnight() - 1)
  const claims = claimsOf(role)
  const won = rowsOf(OpenActivityTemplateInfo).filter(row => {
    const isOver = row.showType === ShowType.rush ? row.openServerEnd === serverDay : row.weeks === yesterday
    return isOver && !claims.has(row.id) && hasStars(role, row)
  })
  for (const title of new Set(won.map(row => row.title))) {
    const goals = won.filter(row => row.title === title)
    for (const { id } of goals) claims.set(id, clock.seconds)
    const gifts = sumUp(goals.flatMap(({ awardList }) => awardList))
    sendLetter(role, { title, text: `${title}已结束，尚未领取的奖励随信附上。`, gifts })
  }
}

/** Mails the awards for payments that the role has reached and not claimed by midnight. */
function sendRechargeGiftsLeft(role: Role) {
  const { calendar, clock } = role.world
  if (calendar.serverDay - 1 > LAST_RECHARGE_DAY) return
  const claims = claimsOf(role)
  for (const { id, showType, title, conditionList, awardList } of rowsOf(OpenActivityTemplateInfo)) {
    const [[goal = Number.POSITIVE_INFINITY] = []] = conditionList
    if (showType !== ShowType.recharge || claims.has(id) || countRecharge(role) < goal) continue
    claims.set(id, clock.seconds)
    const text = `开服累充${goal / SCORE_PER_YUAN}元的奖励尚未领取，随信附上。`
    sendLetter(role, { title, text, gifts: awardList })
  }
}

/** Payments since the server's first day. */
function countRecharge(role: Role) {
  const { serverDay } = role.world.calendar
  const before = role.self.money.chongZhiScore.find(({ day }) => day === serverDay)?.score ?? 0
  return countMoney(role, 'recharged') - before
}

/** The client leaves rows unchanged that are not in the list. Unclaimed rows have no record. */
export function sendClaims(player: ActivePlayer) {
  const records = [...claimsOf(player.role)].map(([id, time]) => filled(OpenSelfInfo, { id, time, count: 1 }))
  player.post(messages.openSelfReply, { records })
}

// ---- the login gifts

const loginRows = rowsOf(OpenActivityTemplateInfo).filter(({ showType }) => showType === ShowType.login)

const dayOf = ({ conditionList }: OpenActivityTemplateInfo) => conditionList[0][0]

function takeLoginGift(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const { serverDay: today, hasDayJustBegun } = role.world.calendar
  const gifts = loginGiftsOf(role)
  const row = loginRows.find(row => row.id === id && runsToday(role.world, row))
  const day = row ? dayOf(row) : Number.POSITIVE_INFINITY
  const isFree = day === today || (hasDayJustBegun && day === today - 1)
  claim(player, {
    refusal: (day > today && '不可领取') || (gifts.has(day) && '已领取'),
    price: isFree ? {} : { anyDiamonds: messages.LATE_GIFT_PRICE },
    gifts: row?.awardList ?? [],
    markClaimed: () => gifts.add(day),
    sendState: sendLoginGifts,
  })
}

/** The window closes with its last day, whose gift was free, so an unclaimed one comes by mail. */
function sendLastLoginGift(role: Role) {
  const gifts = loginGiftsOf(role)
  const isOver = role.world.calendar.serverDay === LAST_LOGIN_GIFT + 1
  const mayTake = role.self.level >= LevelType.loginGiftLevel && role.wasOnlineYesterday()
  const row = loginRows.find(row => dayOf(row) === LAST_LOGIN_GIFT)
  if (!isOver || !mayTake || !row || gifts.has(LAST_LOGIN_GIFT)) return
  gifts.add(LAST_LOGIN_GIFT)
  const text = '第七天的登录奖励尚未领取，随信附上。'
  sendLetter(role, { title: row.title, text, gifts: row.awardList })
}

function sendLoginGifts(player: ActivePlayer) {
  player.post(messages.loginGiftReply, { days: [...loginGiftsOf(player.role)] })
}

// ---- the rush

const RushState = { reached: 0, claimed: 1, open: 2 }
const NO_RUSH = -1

function findRush(world: World) {
  return rowsOf(OpenActivityTemplateInfo).find(row => row.showType === ShowType.rush && runsToday(world, row))
}

function getRushState(role: Role, row: OpenActivityTemplateInfo) {
  if (claimsOf(role).has(row.id)) return RushState.claimed
  return hasStars(role, row) ? RushState.reached : RushState.open
}

function takeRush(player: ActivePlayer, { templateId }: { templateId: number }) {
  const { role } = player
  const row = findRush(role.world)
  const isReached = row?.id === templateId && getRushState(role, row) === RushState.reached
  claim(player, {
    refusal: !isReached && '未达到领取条件',
    gifts: row?.awardList ?? [],
    markClaimed: () => claimsOf(role).set(templateId, role.world.clock.seconds),
    sendState: sendRush,
  })
}

function sendRush(player: ActivePlayer) {
  const row = findRush(player.role.world)
  const state = row ? getRushState(player.role, row) : NO_RUSH
  player.post(messages.rushReply, { templateId: row?.id ?? NO_RUSH, state })
}

// ---- the rank races

const rankRaces = rowsOf(OpenActivityTemplateInfo).filter(
  ({ showType }) => showType >= ShowType.club && showType <= ShowType.atlas,
)

const rankTypeOf = (showType: number) => showType - ShowType.club + 1

/** The last ranking of the evening decides. It has to be computed even if nobody looks at it. */
function scheduleRankings(world: World) {
  const { calendar, clock } = world
  const left = calendar.midnight() + LAST_RANKING_TIME - clock.seconds
  if (!PAYDAYS.includes(calendar.serverDay) || left > HOUR) return
  clock.countDown(left * 1000, () => {
    for (const { showType } of rankRaces) getRanking(world, rankTypeOf(showType))
  })
}

/** A club's award goes to its leader. */
function payRankRaces(world: World) {
  if (!PAYDAYS.includes(world.calendar.serverDay - 1)) return
  for (const row of rankRaces) {
    const ranking = listLeaders(world, row.showType)
    row.conditionList.forEach(([first = 1, last = 0], range) => {
      ranking.slice(first - 1, last).forEach((role, i) => {
        if (!role) return
        const text = `恭喜你在${row.title}中获得第${first + i}名，请查收奖励。`
        sendLetter(role, { title: row.title, text, gifts: row.awardGroups[range] })
      })
    })
  }
}

/** Contains undefined for leaders of old clubs who exist only in the club's list. */
function listLeaders(world: World, showType: number): readonly (Role | undefined)[] {
  const ids = getRanking(world, rankTypeOf(showType)).map(({ userId }) => userId)
  if (showType !== ShowType.club) return ids.map(id => world.roles.get(id))
  const clubs = clubsOf(world).list()
  return ids.map(id => world.roles.get(clubs.find(club => club.id === id)?.master.person.id ?? 0))
}
