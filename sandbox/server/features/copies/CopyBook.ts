import { CopyTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { GodBossState } from '../../../../src/features/copy/CopyResets'
import { StatCopyItem } from '../../../../src/features/player/StatCopyItem'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import type { World } from '../../World'
import { chooseGeneral } from './generals'

/** Fights that a role may buy per day while a boss is on cooldown. */
const PERSONAL_BOSS_PURCHASES_A_DAY = 5
const DIVINE_GENERAL_PURCHASES_A_DAY = 5

const { COPYXIUXIANRESET_CD: CULTIVATION_COOLDOWN, COPYPERSONBOSSREST_CD: BOSS_COOLDOWN } = copies

/** A role's entries, progress and opened boxes in the copies. */
export class CopyBook {
  private readonly progressByCopy = new Map<number, StatCopyItem>()
  /** Stars in the cultivation copy, 1 to 3, by mission id. */
  readonly stars = new Map<number, number>()
  /** Ids of the opened boxes, by copy. */
  readonly openedBoxes = new Map<number, Set<number>>()
  /** The boss of each general's copy, and when it can be fought for free. */
  readonly generals: GodBossState[]

  // Resets of the sky tower, and purchased fights against bosses on cooldown, that are left today
  skyTowerResetsLeft = 0
  personalBossPurchasesLeft = 0
  divineGeneralPurchasesLeft = 0

  constructor(private readonly world: World) {
    this.generals = copies.WORLDBOSSGOD_IDLIST.map(copyId => filled(GodBossState, { copyId }))
    this.beginDay()
  }

  /** The sky tower and the demon tower begin at the first level again. The best results and the stars stay. */
  beginDay() {
    for (const progress of this.progressByCopy.values()) {
      Object.assign(progress, { currentEnterCount: 0, lastRevertTime: 0, todayMaxMission: 0 })
    }
    this.generals.forEach((general, i) => {
      general.monsterId = chooseGeneral(this.world, i)
    })
    this.openedBoxes.delete(copies.YAOTA_COPYID)
    this.skyTowerResetsLeft = findCopy(copies.TONGTIAN_COPYID).resetNum
    this.personalBossPurchasesLeft = PERSONAL_BOSS_PURCHASES_A_DAY
    this.divineGeneralPurchasesLeft = DIVINE_GENERAL_PURCHASES_A_DAY
  }

  /** Entries and progress in all copies that the role has entered or asked about, also on earlier days. */
  list() {
    return [...this.progressByCopy.keys()].map(copyId => this.get(copyId))
  }

  /** The role's entries and progress in a copy. */
  get(copyId: number) {
    const progress = this.progressByCopy.get(copyId) ?? filled(StatCopyItem, { copyId })
    this.progressByCopy.set(copyId, progress)
    this.restoreEntries(progress)
    return progress
  }

  /** Gives back the entries whose cooldown has ended. */
  private restoreEntries(progress: StatCopyItem) {
    const cooldown = cooldownOf(progress.copyId)
    const isDue = () => progress.currentEnterCount > 0 && this.world.clock.seconds >= progress.lastRevertTime
    while (cooldown > 0 && isDue()) {
      progress.currentEnterCount--
      progress.lastRevertTime += cooldown
    }
    if (progress.currentEnterCount === 0) progress.lastRevertTime = 0
  }

  /** Entries that are left now. */
  countLeft(copyId: number) {
    return findCopy(copyId).dayTimes - this.get(copyId).currentEnterCount
  }

  /** A fight that is bought during a boss's cooldown does not prolong it. Returns whether the entry was counted. */
  addEntry(copyId: number) {
    const progress = this.get(copyId)
    const isFirst = progress.currentEnterCount === 0
    if (isPersonalBoss(copyId) && !isFirst) return false
    const cooldown = cooldownOf(copyId)
    if (cooldown > 0 && isFirst) progress.lastRevertTime = this.world.clock.seconds + cooldown
    progress.currentEnterCount++
    return true
  }

  /** Gives back the entry of a run that has given nothing. */
  returnEntry(copyId: number) {
    const progress = this.get(copyId)
    progress.currentEnterCount = Math.max(0, progress.currentEnterCount - 1)
  }

  // ---- missions: `todayMaxMission` and `maxMission` are the ids of the next ones to fight

  /** How many missions of this copy the role has won today. */
  countDoneToday(copyId: number) {
    return findCopy(copyId).countDone(this.progressByCopy.get(copyId)?.todayMaxMission)
  }

  /** How many missions of this copy the role has ever won. */
  countDoneEver(copyId: number) {
    return findCopy(copyId).countDone(this.progressByCopy.get(copyId)?.maxMission)
  }

  /** Stores how many missions of a copy are won. A run that began yesterday only raises the best result. */
  setWonMissions(copyId: number, count: number, { isOfToday = true } = {}) {
    const progress = this.get(copyId)
    const next = missionIdAt(copyId, count)
    if (isOfToday) progress.todayMaxMission = next
    progress.maxMission = Math.max(progress.maxMission, next)
  }

  markBoxOpened(copyId: number, awardId: number) {
    const opened = this.openedBoxes.get(copyId) ?? new Set()
    this.openedBoxes.set(copyId, opened.add(awardId))
  }
}

export const copyBookOf = perOwner((role: Role) => new CopyBook(role.world))

export function findCopy(copyId: number) {
  return rowsOf(CopyTemplateInfo).find(({ id }) => id === copyId)!
}

/** The id of the mission with this index. With the index after the last mission, it is the last id plus 1. */
export function missionIdAt(copyId: number, index: number) {
  const { missionIds } = findCopy(copyId)
  return missionIds[index] ?? missionIds.at(-1)! + 1
}

/** Seconds until an entry comes back; 0 for copies whose entries come back at midnight. */
function cooldownOf(copyId: number) {
  if (copyId === copies.XIUXIAN_COPYID) return CULTIVATION_COOLDOWN
  return isPersonalBoss(copyId) ? BOSS_COOLDOWN : 0
}

const isPersonalBoss = (copyId: number) => copies.WORLDBOSSPERSON_IDLIST.includes(copyId)
