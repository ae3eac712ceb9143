import { TimeForm } from '../../../core/CountDownUtils'
import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import { ClubBossState } from '../../club/clubRecords'
import { MenuIcon } from '../icons/MenuIcon'
import type { IconName, MenuIcons } from './MenuIcons'

const DAY = 86400
const HOUR = 3600
/** The last day of what belongs to the first week. */
const WEEK = 7
/** In hours. */
const LONG_ABSENCE = 48
const CLUB_BOSS_TIME = 900
/** The goals of the first day's payments. */
const GOALS = 3
const CLAIMED = 1
const CLAIMABLE = 0

interface Dated {
  row: 1 | 2 | 6
  index?: number
  picture: string
  /** Counts the rest of the day, and is looked at anew at its end. */
  isDaily?: boolean
  /** Without an answer nothing changes. */
  isOn(): boolean | undefined
  /** With every look. */
  update?(icon: MenuIcon): unknown
  /** Behind the first look. */
  begin?(icon: MenuIcon): unknown
}

const getLevel = () => gameData.selfPlayerInfo?.level ?? 0
const getNow = () => gameData.serverTime.getSystemTimeSec()
const getOpenDay = () => gameData.serverTime.getOpenDayByCurrentTime()
const untilMidnight = () => DAY - gameData.serverTime.getZeroPassTime()
const glow = (icon: MenuIcon) => icon.setEffect(true)
const countTo = (icon: MenuIcon, end: number) => icon.setTime(TimeForm.days, end - getNow())

/** The icons of gifts and offers that have their days, in the order in which they are looked at. */
const dated = {
  returnGift: { row: 2, picture: 'outPic/comeBackIcon.png', isOn: hasReturned },
  online: {
    row: 1,
    index: 3,
    picture: 'sceneIcon/mainmenu_btn23.png',
    isOn: isOnlineAwardLeft,
    update: showOnlineAward,
  },
  open: {
    row: 1,
    index: 4,
    picture: 'activity/101.png',
    isDaily: true,
    isOn: () => getLevel() >= LevelType.openLevel && getOpenDay() <= WEEK,
  },
  loginGift: {
    row: 1,
    index: 3,
    picture: 'activity/102.png',
    isOn: () => getLevel() >= LevelType.loginGiftLevel && getOpenDay() <= WEEK,
    update: icon => countTo(icon, gameData.openServerTime + WEEK * DAY),
  },
  feiXian: {
    row: 1,
    index: 5,
    picture: 'activity/103.png',
    isOn: () => getLevel() >= LevelType.feixianLevel && gameData.serverTime.getDayByCreatRoleTime() <= WEEK,
    begin: glow,
    update(icon) {
      const created = Math.floor((gameData.selfPlayerInfo?.createRoleTime ?? 0) / 1000)
      countTo(icon, created - gameData.serverTime.getZeroPassTime(created) + WEEK * DAY)
    },
  },
  openLeiChong: {
    row: 1,
    index: 6,
    picture: 'activity/104.png',
    isOn: isFirstDayGoalLeft,
    begin: glow,
    update: icon => countTo(icon, gameData.openServerTime + DAY),
  },
  dailyRecharge: {
    row: 1,
    index: 7,
    picture: 'sceneIcon/mainmenu_btn24.png',
    isOn: isDailyAwardLeft,
    begin: glow,
  },
  waiXingChongjie: {
    row: 1,
    index: 4,
    picture: 'sceneIcon/mainmeun_btn25.png',
    isDaily: true,
    isOn: isRushOn,
    begin: glow,
    update(icon) {
      const isClaimable = gameData.openInfo.waiXingChongJieInfo.state === CLAIMABLE
      icon.setEffect(isClaimable)
      icon.setShowPop(isClaimable)
    },
  },
  holiday: {
    row: 1,
    index: 8,
    picture: 'sceneIcon/mainmenu_btn25.png',
    isOn: () => getLevel() >= LevelType.holidayLevel,
    begin: glow,
  },
  clubBoss: {
    row: 6,
    picture: 'activity/105.png',
    isOn: () => gameData.clubInfo.isBossNear,
    begin: glow,
    update: showClubBoss,
  },
} satisfies Partial<Record<IconName, Dated>>

export type DatedName = keyof typeof dated
const datedNames = Object.keys(dated) as DatedName[]

/** Keeps them as their days have it. */
export class DatedIcons {
  constructor(
    private readonly icons: MenuIcons,
    /** One has come, and its dot is not lit yet. */
    private readonly onNew: () => unknown,
  ) {}

  /** Looks at all of them, or at those that are named. */
  update(...names: readonly DatedName[]) {
    for (const name of names.length > 0 ? names : datedNames) this.judge(name, dated[name])
  }

  /** The next player begins with none: his days are others, and he has not looked at them yet. */
  clear() {
    for (const name of datedNames) this.icons.remove(name)
  }

  private judge(name: DatedName, { isOn, row, index, picture, isDaily, begin, update }: Dated) {
    const isWanted = isOn()
    if (isWanted === undefined) return
    if (!isWanted) {
      this.icons.remove(name)
      return
    }
    const known = this.icons.get(name)
    const icon = known ?? this.icons.add(name, new MenuIcon(picture), row, index)
    if (isDaily) icon.setTime(TimeForm.days, untilMidnight(), undefined, () => this.update(name))
    update?.(icon)
    if (!known) begin?.(icon)
    if (!known) this.onNew()
  }
}

// ---- their days

/** The gift is for the day on which somebody comes back. */
function hasReturned() {
  const { lastTimeOnLine, backTime, isLeftGetAward, isRightGetAward } = gameData.statInfo.returnGiftInfo
  const isLeft = isLeftGetAward !== CLAIMED || isRightGetAward !== CLAIMED
  const isLong = (backTime - lastTimeOnLine) / HOUR >= LONG_ABSENCE
  const isToday = gameData.serverTime.getBetweenTimeDay(backTime, getNow()) === 0
  return isLeft && isLong && isToday && (gameData.selfPlayerInfo?.xianwei ?? 0) > 1
}

function isOnlineAwardLeft() {
  const { onlineAward_time } = gameData.statInfo
  if (getLevel() < LevelType.onlineLevel || onlineAward_time === -1) return false
  return onlineAward_time === 0 ? undefined : true
}

function showOnlineAward(icon: MenuIcon) {
  const left = gameData.statInfo.onlineAward_time - getNow()
  const showDue = () => {
    icon.setLabel('a')
    icon.setEffect(true)
  }
  if (left <= 0) {
    showDue()
    return
  }
  icon.setEffect(false)
  icon.setTime(TimeForm.minutes, left, undefined, showDue)
}

function isFirstDayGoalLeft() {
  const goals = gameData.allTemplates.openActivityTemplateList.openLeiChongList.slice(0, GOALS)
  const isClaimed = (id: number) => (gameData.openInfo.getSelfInfoById(id)?.count ?? 0) > 0
  return getOpenDay() < 2 && goals.length === GOALS && !goals.every(({ id }) => isClaimed(id))
}

function isDailyAwardLeft() {
  const { todayRecord } = gameData.dailyFirstRechargeInfo
  const conditions = gameData.allTemplates.dailyFirstRechargeTemplateList.getConditionList()
  const isLeft = conditions.some(condition => !todayRecord.includes(condition))
  return getLevel() >= LevelType.dailyFirstRechargeLevel && getOpenDay() > 1 && isLeft
}

function isRushOn() {
  const { openInfo, allTemplates, serverTime } = gameData
  const rush = allTemplates.openActivityTemplateList.waiXingChongJieList.get(
    openInfo.waiXingChongJieInfo.tempId,
  )
  if (!rush || getLevel() < LevelType.waiXingChongJieLevel) return false
  const now = getNow()
  return (
    now >= serverTime.getTimesByDay(rush.openServerBegin) &&
    now < serverTime.getTimesByDay(rush.openServerEnd)
  )
}

function showClubBoss(icon: MenuIcon) {
  const { clubBossState, clubBossTime } = gameData.clubInfo
  if (clubBossState === ClubBossState.starting) icon.setLabel('60s')
  else icon.setTime(TimeForm.minutes, clubBossTime + CLUB_BOSS_TIME - getNow())
}
