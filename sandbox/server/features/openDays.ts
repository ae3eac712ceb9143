import { LevelType } from '../../../src/data/LevelType'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { SCORE_PER_YUAN } from '../../../src/data/templates/PayTemplateList'
import { RankType } from '../../../src/features/rank/rankings'
import { OpenSelfInfo } from '../../../src/features/welfare/OpenSelfInfo'
import * as messages from '../../../src/features/welfare/openMessages'
import { filled } from '../../../src/net/wire'
import { companions, companionsByWeekday } from '../../content/companions'
import { ShowType } from '../../content/showTypes'
import { DAY, HOUR } from '../Clock'
import { claim } from '../claims'
import { clubsOf } from '../clubs'
import { sumUp } from '../goods'
import { sendMail } from '../mails'
import { countMoney } from '../money'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import type { World } from '../World'
import { getRanking } from './rankings'

/** The companions whose stars count in the star races, one for each weekday. */
const RACED_COMPANIONS = companionsByWeekday.map(kind => companions[kind].type)

// Days are counted from the server's opening, which is day 1.
/** Payments up to this day count for the awards that a new server gives for them. */
const LAST_RECHARGE_DAY = 2
/** The last day on which the client shows star races and appearance rushes. */
const LAST_RACE_DAY = 7
const LAST_LOGIN_GIFT_DAY = 7
/** On these days of the server, races between players end. The last ranking of the day decides them. */
const RANK_RACE_DAYS = [3, 7]
/** When the last ranking of a day is made, in seconds after midnight. */
const LAST_RANKING_TIME = DAY - 600

/** When the role has claimed each award, in seconds, by row id. */
const claimTimesOf = perOwner((_role: Role) => new Map<number, number>())
/** The days whose login gift was claimed. */
const claimedLoginGiftsOf = perOwner((_role: Role) => new Set<number>())

/** Races, gifts and goals of a server's first days. */
export default function addOpenDays(world: World) {
  world.loginData.addDaily('OPEN_SELFINFO_UPDATE', sendClaimedAwards)
  world.loginData.addDaily('LOGINGIFT_INFO_UPDATE', sendLoginGifts)
  world.loginData.addDaily('WAI_XING_CHONG_JIE_INFO', sendAppearanceRush)
  world.answer(messages.openDaysRewardRequest, claimAward)
  world.answer(messages.loginGiftRequest, claimLoginGift)
  world.answer(messages.rushRewardRequest, claimRushAward)
  world.actionDone.listen((player, action) => {
    if (action === 'star') sendAppearanceRush(player)
  })
  scheduleLastRankings(world)
  world.hourBegan.listen(() => scheduleLastRankings(world))
  world.dayBegan.listen(() => {
    payRankRaces(world)
    for (const role of world.roles.values()) {
      mailUnclaimedRechargeAwards(role)
      mailUnclaimedRaceAwards(role)
      mailLastLoginGift(role)
    }
  })
}

function isOpenToday({ calendar }: World, row: OpenActivityTemplateInfo) {
  const { serverDay } = calendar
  const isOnServerDay = serverDay >= row.openServerBegin && serverDay < row.openServerEnd
  const isOnWeekDay = row.weeks === 0 || row.weeks === calendar.weekDay()
  return isOnServerDay && isOnWeekDay
}

// ---- races of companions, and awards for the first payments

function claimAward(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const row = rowsOf(OpenActivityTemplateInfo).find(row => row.id === id)
  const canClaim = row !== undefined && isOpenToday(role.world, row) && isAwardReached(role, row)
  const claimTimes = claimTimesOf(role)
  claim(player, {
    refusal: (!canClaim && '未达到领取条件') || (claimTimes.has(id) && '已领取'),
    gifts: row?.awardList ?? [],
    markClaimed: () => claimTimes.set(id, role.world.clock.seconds),
    sendState: sendClaimedAwards,
  })
}

function isAwardReached(role: Role, row: OpenActivityTemplateInfo) {
  if (row.showType !== ShowType.recharge) return hasStars(role, row)
  return role.world.calendar.serverDay <= LAST_RECHARGE_DAY && hasPaidEnough(role, row)
}

/** Whether the role's companion has enough stars for this award of a star race or an appearance rush. */
function hasStars(role: Role, row: OpenActivityTemplateInfo) {
  const companionType = findRacedCompanion(row)
  const neededStars = row.conditionList[0]?.at(-1)
  if (companionType === undefined || neededStars === undefined) return false
  return (starsOf(role).get(companionType) ?? 0) >= neededStars
}

/**
 * The companion whose stars count for this award. An appearance rush names it in the condition, before the number of
 * stars.
 */
function findRacedCompanion({ showType, conditionList }: OpenActivityTemplateInfo) {
  if (showType === ShowType.rush) return conditionList[0]?.[0]
  return RACED_COMPANIONS[showType - ShowType.firstRace]
}

function hasPaidEnough(role: Role, { conditionList }: OpenActivityTemplateInfo) {
  const [[neededScore]] = conditionList
  return countRecharge(role) >= neededScore
}

/** The payments since the server's first day, as a score (`SCORE_PER_YUAN`). */
function countRecharge(role: Role) {
  const { serverDay } = role.world.calendar
  const scoreBefore = role.self.money.chongZhiScore.find(({ day }) => day === serverDay)?.score ?? 0
  return countMoney(role, 'recharged') - scoreBefore
}

/** When a star race or an appearance rush has ended, mails its awards that the role has reached and not claimed. */
function mailUnclaimedRaceAwards(role: Role) {
  const { calendar, clock } = role.world
  const { serverDay } = calendar
  if (serverDay - 1 > LAST_RACE_DAY || role.self.level < LevelType.openLevel) return
  const yesterday = calendar.weekDay(calendar.midnight() - 1)
  const hasEnded = ({ showType, openServerEnd, weeks }: OpenActivityTemplateInfo) =>
    showType === ShowType.rush ? openServerEnd === serverDay : weeks === yesterday
  const claimTimes = claimTimesOf(role)
  const unclaimed = rowsOf(OpenActivityTemplateInfo).filter(
    row => hasEnded(row) && !claimTimes.has(row.id) && hasStars(role, row),
  )
  for (const title of new Set(unclaimed.map(row => row.title))) {
    const rowsOfRace = unclaimed.filter(row => row.title === title)
    for (const { id } of rowsOfRace) claimTimes.set(id, clock.seconds)
    const gifts = sumUp(rowsOfRace.flatMap(({ awardList }) => awardList))
    sendMail(role, { title, text: `${title}已结束，尚未领取的奖励随信附上。`, gifts })
  }
}

/** Mails the awards for payments that the role has reached and not claimed by midnight. */
function mailUnclaimedRechargeAwards(role: Role) {
  const { calendar, clock } = role.world
  if (calendar.serverDay - 1 > LAST_RECHARGE_DAY) return
  const claimTimes = claimTimesOf(role)
  for (const row of rowsOf(OpenActivityTemplateInfo)) {
    const { id, showType, title, conditionList, awardList } = row
    if (showType !== ShowType.recharge || claimTimes.has(id) || !hasPaidEnough(role, row)) continue
    claimTimes.set(id, clock.seconds)
    const [[neededScore]] = conditionList
    const text = `开服累充${neededScore / SCORE_PER_YUAN}元的奖励尚未领取，随信附上。`
    sendMail(role, { title, text, gifts: awardList })
  }
}

/**
 * Sends a record for each award that the player has claimed. The client does not change the state of awards without a
 * record.
 */
export function sendClaimedAwards(player: ActivePlayer) {
  const claimTimes = claimTimesOf(player.role)
  const records = [...claimTimes].map(([id, time]) => filled(OpenSelfInfo, { id, time, count: 1 }))
  player.post(messages.openDaysRewardsReply, { records })
}

// ---- the login gifts

const loginGiftRows = rowsOf(OpenActivityTemplateInfo).filter(({ showType }) => showType === ShowType.login)

/** The day of the server to which a login gift belongs. */
const dayOf = ({ conditionList: [[day]] }: OpenActivityTemplateInfo) => day

/** The gift of the present day is free. Those of former days cost diamonds. */
function claimLoginGift(player: ActivePlayer, { id }: { id: number }) {
  const { role } = player
  const { serverDay: today, hasDayJustBegun } = role.world.calendar
  const claimedDays = claimedLoginGiftsOf(role)
  const row = loginGiftRows.find(row => row.id === id && isOpenToday(role.world, row))
  const day = row ? dayOf(row) : Number.POSITIVE_INFINITY
  const isFree = day === today || (hasDayJustBegun && day === today - 1)
  claim(player, {
    refusal: (day > today && '不可领取') || (claimedDays.has(day) && '已领取'),
    price: isFree ? {} : { anyDiamonds: messages.LATE_GIFT_PRICE },
    gifts: row?.awardList ?? [],
    markClaimed: () => claimedDays.add(day),
    sendState: sendLoginGifts,
  })
}

/** Mails the login gift of the last day if it was not claimed, since the panel no longer opens. */
function mailLastLoginGift(role: Role) {
  const claimedDays = claimedLoginGiftsOf(role)
  const hasEnded = role.world.calendar.serverDay === LAST_LOGIN_GIFT_DAY + 1
  const couldClaim = role.self.level >= LevelType.loginGiftLevel && role.wasOnlineYesterday()
  if (!hasEnded || !couldClaim || claimedDays.has(LAST_LOGIN_GIFT_DAY)) return
  const row = loginGiftRows.find(row => dayOf(row) === LAST_LOGIN_GIFT_DAY)
  if (!row) return
  claimedDays.add(LAST_LOGIN_GIFT_DAY)
  const text = '第七天的登录奖励尚未领取，随信附上。'
  sendMail(role, { title: row.title, text, gifts: row.awardList })
}

function sendLoginGifts(player: ActivePlayer) {
  player.post(messages.loginGiftReply, { days: [...claimedLoginGiftsOf(player.role)] })
}

// ---- the rush: an award for one companion's stars, which changes after some days

/** Sent as the id and the state of the award when there is no appearance rush. */
const NO_APPEARANCE_RUSH = -1

function findAppearanceRush(world: World) {
  return rowsOf(OpenActivityTemplateInfo).find(
    row => row.showType === ShowType.rush && isOpenToday(world, row),
  )
}

function getAppearanceRushState(role: Role, row: OpenActivityTemplateInfo) {
  if (claimTimesOf(role).has(row.id)) return messages.RushState.claimed
  return hasStars(role, row) ? messages.RushState.claimable : messages.RushState.unearned
}

function claimRushAward(player: ActivePlayer, { templateId }: { templateId: number }) {
  const { role } = player
  const row = findAppearanceRush(role.world)
  const canClaim =
    row?.id === templateId && getAppearanceRushState(role, row) === messages.RushState.claimable
  claim(player, {
    refusal: !canClaim && '未达到领取条件',
    gifts: row?.awardList ?? [],
    markClaimed: () => claimTimesOf(role).set(templateId, role.world.clock.seconds),
    sendState: sendAppearanceRush,
  })
}

function sendAppearanceRush(player: ActivePlayer) {
  const row = findAppearanceRush(player.role.world)
  const state = row ? getAppearanceRushState(player.role, row) : NO_APPEARANCE_RUSH
  player.post(messages.rushReply, { templateId: row?.id ?? NO_APPEARANCE_RUSH, state })
}

// ---- the rank races

/** The ranking that decides each race between players or clubs, by `ShowType`. */
const rankTypeByRace: Readonly<Record<number, number>> = {
  [ShowType.club]: RankType.club,
  [ShowType.combat]: RankType.xianWei,
  [ShowType.atlas]: RankType.check,
}
const rankRaces = rowsOf(OpenActivityTemplateInfo).filter(({ showType }) => showType in rankTypeByRace)

/**
 * Makes the final rankings at ten minutes to midnight on the last day of a race: without this they would only be made
 * if a player opened them. Called every hour, but starts the timer only in the last hour before that time.
 */
function scheduleLastRankings(world: World) {
  const { calendar, clock } = world
  const secondsLeft = calendar.midnight() + LAST_RANKING_TIME - clock.seconds
  if (!RANK_RACE_DAYS.includes(calendar.serverDay) || secondsLeft > HOUR) return
  clock.countDown(secondsLeft * 1000, () => {
    for (const { showType } of rankRaces) getRanking(world, rankTypeByRace[showType])
  })
}

/** Mails the awards of the races that end with a ranking. A race has a list of awards for each range of ranks. */
function payRankRaces(world: World) {
  if (!RANK_RACE_DAYS.includes(world.calendar.serverDay - 1)) return
  for (const { showType, title, conditionList, awardGroups } of rankRaces) {
    const ranking = listRankedRoles(world, showType)
    for (const [range, [firstRank, lastRank]] of conditionList.entries()) {
      for (let rank = firstRank; rank <= lastRank; rank++) {
        const role = ranking[rank - 1]
        const text = `恭喜你在${title}中获得第${rank}名，请查收奖励。`
        if (role) sendMail(role, { title, text, gifts: awardGroups[range] })
      }
    }
  }
}

/**
 * The roles that get the awards, the best first. A club's award goes to its leader, who is undefined if he exists only
 * in the list of a club that the server has created.
 */
function listRankedRoles(world: World, showType: number): readonly (Role | undefined)[] {
  const ids = getRanking(world, rankTypeByRace[showType]).map(({ userId }) => userId)
  if (showType !== ShowType.club) return ids.map(id => world.roles.get(id))
  const clubs = clubsOf(world).list()
  const leaderIds = ids.map(clubId => clubs.find(({ id }) => id === clubId)?.leader.person.id ?? 0)
  return leaderIds.map(id => world.roles.get(id))
}
