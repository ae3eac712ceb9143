import { TimeFormat } from '../../../core/CountDownUtils'
import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { ClubBossState } from '../../club/clubRecords'
import { BadgeStyle, MenuIcon } from '../icons/MenuIcon'
import type { IconName, MenuIcons, RowName } from './MenuIcons'

const DAY = 86400
const HOUR = 3600
const DAYS_PER_WEEK = 7
/** A player who was away for at least this time gets a return gift. */
const MIN_ABSENCE_HOURS = 48
/** In seconds, like all times in this file without another unit. */
const CLUB_BOSS_DURATION = 900
/** Number of recharge goals on the server's first day. */
const RECHARGE_GOAL_COUNT = 3
// States of awards, as the server sends them
const CLAIMABLE = 0
const CLAIMED = 1

interface IconRule {
  row: RowName
  /** Position among the icons of the top row. */
  index?: number
  picture: string
  /** The icon counts down to midnight and is updated then. */
  isDaily?: boolean
  /** `undefined` while it is not known yet: then the icon stays as it is. */
  isAvailable(): boolean | undefined
  /** Called with each update of an available icon. */
  update?(icon: MenuIcon): unknown
  /** Called once, after the first update of a new icon. */
  onAdded?(icon: MenuIcon): unknown
}

const getLevel = () => gameData.selfPlayerInfo?.level ?? 0
const getNow = () => gameData.serverTime.getSystemTimeSec()
const getServerDay = () => gameData.serverTime.getOpenDayByCurrentTime()
const getSecondsUntilMidnight = () => DAY - gameData.serverTime.getZeroPassTime()
const startGlow = (icon: MenuIcon) => icon.setEffect(true)
const countDownTo = (icon: MenuIcon, end: number) => icon.setTime(TimeFormat.days, end - getNow())

/** In the order in which the icons are updated. */
const iconRules = {
  returnGift: { row: 'second', picture: 'outPic/comeBackIcon.png', isAvailable: isReturnGiftAvailable },
  online: {
    row: 'top',
    index: 3,
    picture: 'sceneIcon/mainmenu_btn23.png',
    isAvailable: isOnlineAwardLeft,
    update: showOnlineAward,
  },
  open: {
    row: 'top',
    index: 4,
    picture: 'activity/101.png',
    isDaily: true,
    isAvailable: () => getLevel() >= LevelType.openLevel && getServerDay() <= DAYS_PER_WEEK,
  },
  loginGift: {
    row: 'top',
    index: 3,
    picture: 'activity/102.png',
    isAvailable: () => getLevel() >= LevelType.loginGiftLevel && getServerDay() <= DAYS_PER_WEEK,
    update: icon => countDownTo(icon, gameData.openServerTime + DAYS_PER_WEEK * DAY),
  },
  /** Goals of the role's first week (飞仙). */
  feiXian: {
    row: 'top',
    index: 5,
    picture: 'activity/103.png',
    isAvailable: () =>
      getLevel() >= LevelType.feixianLevel && gameData.serverTime.getDayByCreatRoleTime() <= DAYS_PER_WEEK,
    onAdded: startGlow,
    update: showFirstWeekCountdown,
  },
  /** Awards for the sum of all recharges on the server's first day. */
  openLeiChong: {
    row: 'top',
    index: 6,
    picture: 'activity/104.png',
    isAvailable: isRechargeGoalLeft,
    onAdded: startGlow,
    update: icon => countDownTo(icon, gameData.openServerTime + DAY),
  },
  dailyRecharge: {
    row: 'top',
    index: 7,
    picture: 'sceneIcon/mainmenu_btn24.png',
    isAvailable: isDailyRechargeAwardLeft,
    onAdded: startGlow,
  },
  /** The appearance rush (外形冲阶): awards for upgrading a certain companion in time. */
  waiXingChongjie: {
    row: 'top',
    index: 4,
    picture: 'sceneIcon/mainmeun_btn25.png',
    isDaily: true,
    isAvailable: isAppearanceRushActive,
    onAdded: startGlow,
    update: showAppearanceRush,
  },
  holiday: {
    row: 'top',
    index: 8,
    picture: 'sceneIcon/mainmenu_btn25.png',
    isAvailable: () => getLevel() >= LevelType.holidayLevel,
    onAdded: startGlow,
  },
  clubBoss: {
    row: 'events',
    picture: 'activity/105.png',
    isAvailable: () => gameData.clubInfo.isBossFightOpen,
    onAdded: startGlow,
    update: showClubBoss,
  },
} satisfies Partial<Record<IconName, IconRule>>

export type TemporaryIconName = keyof typeof iconRules
const temporaryIconNames = Object.keys(iconRules) as TemporaryIconName[]

/** Adds and removes the icons of gifts and offers that are available only for some time. */
export class TemporaryIcons {
  constructor(
    private readonly icons: MenuIcons,
    /** Called after an icon was added. Its red dot is not set yet. */
    private readonly onIconAdded: () => unknown,
  ) {}

  /** Updates the named icons, or all of them without a name. */
  update(...names: readonly TemporaryIconName[]) {
    for (const name of names.length > 0 ? names : temporaryIconNames) this.updateIcon(name, iconRules[name])
  }

  /** Removes all icons at logout. The next role has other offers, and its icons glow until they are pressed. */
  clear() {
    for (const name of temporaryIconNames) this.icons.remove(name)
  }

  private updateIcon(name: TemporaryIconName, rule: IconRule) {
    const isAvailable = rule.isAvailable()
    if (isAvailable === undefined) return
    if (!isAvailable) {
      this.icons.remove(name)
      return
    }
    const existing = this.icons.get(name)
    const icon = existing ?? this.icons.add(name, new MenuIcon(rule.picture), rule.row, rule.index)
    if (rule.isDaily) {
      icon.setTime(TimeFormat.days, getSecondsUntilMidnight(), BadgeStyle.below, () => this.update(name))
    }
    rule.update?.(icon)
    if (existing) return
    rule.onAdded?.(icon)
    this.onIconAdded()
  }
}

// ---- when each icon is available

/** The gift can be claimed only on the day on which the player comes back. */
function isReturnGiftAvailable() {
  const { lastTimeOnLine, backTime, isLeftGetAward, isRightGetAward } = gameData.statInfo.returnGiftInfo
  const isGiftLeft = isLeftGetAward !== CLAIMED || isRightGetAward !== CLAIMED
  const wasAwayLongEnough = (backTime - lastTimeOnLine) / HOUR >= MIN_ABSENCE_HOURS
  const cameBackToday = gameData.serverTime.getBetweenTimeDay(backTime, getNow()) === 0
  const hasRank = (gameData.selfPlayerInfo?.xianwei ?? 0) > 1
  return isGiftLeft && wasAwayLongEnough && cameBackToday && hasRank
}

function isOnlineAwardLeft() {
  const { onlineAward_time } = gameData.statInfo
  const areAllClaimed = onlineAward_time === -1
  if (getLevel() < LevelType.onlineLevel || areAllClaimed) return false
  const isKnown = onlineAward_time !== 0
  return isKnown ? true : undefined
}

function showOnlineAward(icon: MenuIcon) {
  const secondsLeft = gameData.statInfo.onlineAward_time - getNow()
  if (secondsLeft <= 0) {
    showClaimable(icon)
    return
  }
  icon.setEffect(false)
  icon.setTime(TimeFormat.minutes, secondsLeft, BadgeStyle.below, () => showClaimable(icon))
}

function showClaimable(icon: MenuIcon) {
  // `NumberView` draws this letter as 可领取, "can be claimed"
  icon.setLabel('a')
  icon.setEffect(true)
}

/** The countdown ends seven days after the midnight before the role was created. */
function showFirstWeekCountdown(icon: MenuIcon) {
  const created = Math.floor((gameData.selfPlayerInfo?.createRoleTime ?? 0) / 1000)
  const firstMidnight = created - gameData.serverTime.getZeroPassTime(created)
  countDownTo(icon, firstMidnight + DAYS_PER_WEEK * DAY)
}

function isRechargeGoalLeft() {
  const isFirstDay = getServerDay() <= 1
  const goals = gameData.allTemplates.openActivityTemplateList.openLeiChongList.slice(0, RECHARGE_GOAL_COUNT)
  if (!isFirstDay || goals.length < RECHARGE_GOAL_COUNT) return false
  const isClaimed = (id: number) => (gameData.openInfo.getSelfInfoById(id)?.count ?? 0) > 0
  return goals.some(({ id }) => !isClaimed(id))
}

function isDailyRechargeAwardLeft() {
  const isFirstDay = getServerDay() <= 1
  if (isFirstDay || getLevel() < LevelType.dailyFirstRechargeLevel) return false
  const { todayRecord } = gameData.dailyFirstRechargeInfo
  const sums = gameData.allTemplates.dailyFirstRechargeTemplateList.getConditionList()
  return sums.some(sum => !todayRecord.includes(sum))
}

function isAppearanceRushActive() {
  if (getLevel() < LevelType.waiXingChongJieLevel) return false
  const { openInfo, allTemplates, serverTime } = gameData
  const { waiXingChongJieList } = allTemplates.openActivityTemplateList
  const rush = waiXingChongJieList.get(openInfo.waiXingChongJieInfo.tempId)
  if (!rush) return false
  const start = serverTime.getTimesByDay(rush.openServerBegin)
  const end = serverTime.getTimesByDay(rush.openServerEnd)
  const now = getNow()
  return start <= now && now < end
}

function showAppearanceRush(icon: MenuIcon) {
  const isClaimable = gameData.openInfo.waiXingChongJieInfo.state === CLAIMABLE
  icon.setEffect(isClaimable)
  icon.setShowPop(isClaimable)
}

function showClubBoss(icon: MenuIcon) {
  const { clubBossState, clubBossTime } = gameData.clubInfo
  // `NumberView` draws the letter s as 秒后开启, "seconds until the start"
  if (clubBossState === ClubBossState.starting) icon.setLabel('60s')
  else icon.setTime(TimeFormat.minutes, clubBossTime + CLUB_BOSS_DURATION - getNow())
}
