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

const PERSONAL_PURCHASES = 5
const GENERAL_PURCHASES = 5

const { COPYXIUXIANRESET_CD: ROAD_COOLDOWN, COPYPERSONBOSSREST_CD: BOSS_COOLDOWN } = copies

/** A role's entries, progress and opened boxes in the copies. */
export class CopyBook {
  private readonly standings = new Map<number, StatCopyItem>()
  /** Stars on the road of cultivation, 1 to 3, by mission id. */
  readonly stars = new Map<number, number>()
  /** Ids of the opened boxes, by copy. */
  readonly opened = new Map<number, Set<number>>()
  readonly generals: GodBossState[]

  // Left today
  skyResets = 0
  personalPurchases = 0
  generalPurchases = 0

  constructor(private readonly world: World) {
    this.generals = copies.WORLDBOSSGOD_IDLIST.map(copyId => filled(GodBossState, { copyId }))
    this.beginDay()
  }

  /** Both towers begin at the first level again. The best results and the stars stay. */
  beginDay() {
    for (const standing of this.standings.values()) {
      Object.assign(standing, { currentEnterCount: 0, lastRevertTime: 0, todayMaxMission: 0 })
    }
    this.generals.forEach((general, i) => {
      general.monsterId = chooseGeneral(this.world, i)
    })
    this.opened.delete(copies.YAOTA_COPYID)
    this.skyResets = findCopy(copies.TONGTIAN_COPYID).resetNum
    this.personalPurchases = PERSONAL_PURCHASES
    this.generalPurchases = GENERAL_PURCHASES
  }

  /**
   * All copies that the role has entered or asked about. Those of yesterday are among them, with all their entries
   * back.
   */
  list() {
    return [...this.standings.keys()].map(copyId => this.get(copyId))
  }

  /** Includes the entries that have come back since the last call. */
  get(copyId: number) {
    const standing = this.standings.get(copyId) ?? filled(StatCopyItem, { copyId })
    this.standings.set(copyId, standing)
    const rest = cooldownOf(copyId)
    while (
      rest > 0 &&
      standing.currentEnterCount > 0 &&
      this.world.clock.seconds >= standing.lastRevertTime
    ) {
      standing.currentEnterCount--
      standing.lastRevertTime += rest
    }
    if (standing.currentEnterCount === 0) standing.lastRevertTime = 0
    return standing
  }

  countLeft(copyId: number) {
    return findCopy(copyId).dayTimes - this.get(copyId).currentEnterCount
  }

  /** A fight that is bought during a boss's cooldown does not prolong it. Returns whether the entry was counted. */
  addEntry(copyId: number) {
    const standing = this.get(copyId)
    if (isPersonal(copyId) && standing.currentEnterCount > 0) return false
    const rest = cooldownOf(copyId)
    if (rest > 0 && standing.currentEnterCount === 0)
      standing.lastRevertTime = this.world.clock.seconds + rest
    standing.currentEnterCount++
    return true
  }

  /** Gives back the entry of a run that has given nothing. */
  returnEntry(copyId: number) {
    const standing = this.get(copyId)
    standing.currentEnterCount = Math.max(0, standing.currentEnterCount - 1)
  }

  // ---- missions: noted is the next one to fight; the id after the last one means that all are done

  /** Levels of a tower won today, or ever. Rankings also ask about roles that have never been there. */
  countDone(copyId: number, which: 'todayMaxMission' | 'maxMission') {
    return findCopy(copyId).countDone(this.standings.get(copyId)?.[which] ?? 0)
  }

  /** A run that began yesterday only raises the best result. */
  setDone(copyId: number, count: number, isOfToday = true) {
    const standing = this.get(copyId)
    const next = idAfter(copyId, count)
    if (isOfToday) standing.todayMaxMission = next
    standing.maxMission = Math.max(standing.maxMission, next)
  }

  noteOpened(copyId: number, awardId: number) {
    const opened = this.opened.get(copyId) ?? new Set()
    this.opened.set(copyId, opened.add(awardId))
  }
}

export const copyBookOf = perOwner((role: Role) => new CopyBook(role.world))

export function findCopy(copyId: number) {
  return rowsOf(CopyTemplateInfo).find(({ id }) => id === copyId)!
}

/** Id of the mission that follows the first `count` ones. After the last mission it is the next higher number. */
export function idAfter(copyId: number, count: number) {
  const { missionIds } = findCopy(copyId)
  return missionIds[count] ?? missionIds.at(-1)! + 1
}

/** Seconds until an entry comes back; 0 for copies whose entries come back at midnight. */
function cooldownOf(copyId: number) {
  if (copyId === copies.XIUXIAN_COPYID) return ROAD_COOLDOWN
  return isPersonal(copyId) ? BOSS_COOLDOWN : 0
}

const isPersonal = (copyId: number) => copies.WORLDBOSSPERSON_IDLIST.includes(copyId)
