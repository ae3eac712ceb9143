import { CopyTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { GodBossState } from '../../../../src/features/copy/CopyResets'
import { StatCopyItem } from '../../../../src/features/player/StatCopyItem'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import { keep } from '../../keep'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import type { World } from '../../World'
import { chooseGeneral } from './generals'

const PERSONAL_PURCHASES = 5
const GENERAL_PURCHASES = 5

const { COPYXIUXIANRESET_CD: ROAD_REST, COPYPERSONBOSSREST_CD: BOSS_REST } = copies

/** What a role has done in the copies. */
export class CopyBook {
  private readonly standings = new Map<number, StatCopyItem>()
  /** By the missions of the road, 1 to 3. */
  readonly stars = new Map<number, number>()
  /** The boxes that were opened, by copy. */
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

  /** He starts at the foot of both towers. What is his for good stays. */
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

  /** Of the copies that he has been in or asked about: where he was yesterday he has all entries again. */
  list() {
    return [...this.standings.keys()].map(copyId => this.get(copyId))
  }

  /** With the entries that have come back by now. */
  get(copyId: number) {
    const standing = this.standings.get(copyId) ?? filled(StatCopyItem, { copyId })
    this.standings.set(copyId, standing)
    const rest = restOf(copyId)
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

  /** Who pays for a boss before his time waits no longer for the next one. Answers whether it was counted. */
  addEntry(copyId: number) {
    const standing = this.get(copyId)
    if (isPersonal(copyId) && standing.currentEnterCount > 0) return false
    const rest = restOf(copyId)
    if (rest > 0 && standing.currentEnterCount === 0)
      standing.lastRevertTime = this.world.clock.seconds + rest
    standing.currentEnterCount++
    return true
  }

  /** One that led to nothing. */
  returnEntry(copyId: number) {
    const standing = this.get(copyId)
    standing.currentEnterCount = Math.max(0, standing.currentEnterCount - 1)
  }

  // ---- missions: those that are noted are the next to fight, and the id behind the last one means that all are done

  /** How many levels of a tower he has done, today or ever. Whoever is looked at in a ranking need not have been there. */
  countDone(copyId: number, which: 'todayMaxMission' | 'maxMission') {
    return findCopy(copyId).countDone(this.standings.get(copyId)?.[which] ?? 0)
  }

  /** What he began yesterday raises only his best. */
  setDone(copyId: number, count: number, isOfToday = true) {
    const standing = this.get(copyId)
    const next = idAfter(copyId, count)
    if (isOfToday) standing.todayMaxMission = next
    standing.maxMission = Math.max(standing.maxMission, next)
  }

  open(copyId: number, awardId: number) {
    const opened = this.opened.get(copyId) ?? new Set()
    this.opened.set(copyId, opened.add(awardId))
  }
}

export const bookOf = keep((role: Role) => new CopyBook(role.world))

export function findCopy(copyId: number) {
  return rowsOf(CopyTemplateInfo).find(({ id }) => id === copyId)!
}

/** Of the mission after so many; behind the last one there is one more. */
export function idAfter(copyId: number, count: number) {
  const { missionIds } = findCopy(copyId)
  return missionIds[count] ?? missionIds.at(-1)! + 1
}

/** In seconds; the entries of most copies come back by the day. */
function restOf(copyId: number) {
  if (copyId === copies.XIUXIAN_COPYID) return ROAD_REST
  return isPersonal(copyId) ? BOSS_REST : 0
}

const isPersonal = (copyId: number) => copies.WORLDBOSSPERSON_IDLIST.includes(copyId)
