import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { bestMissionReply, timeReply, wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import type { ActivePlayer } from '../../Player'
import { isOfToday } from '../../RunRecord'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { awardsFor } from './awards'
import { copyBookOf, findCopy } from './CopyBook'
import { Trial } from './Trial'

/** Monsters on a level without a boss. */
const MONSTERS_PER_LEVEL = 3
/** Every fifth level can end with a leap over this many levels, which the player has won before. */
const LEAP = 5
/** Strength of the monsters on the first and on the last level of a tower. */
const EASIEST_FACTOR = 0.25
const HARDEST_FACTOR = 3

/**
 * Lowers the planned factor once the player has more combat power than the mission recommends, so that he feels his
 * growth.
 */
export function limitFactor({ role }: Hero, { recommendCombat }: CopyMissionTemplateInfo, factor: number) {
  return Math.min(factor, recommendCombat / role.self.combat)
}

/**
 * A tower. Each level has a few monsters, and the next one follows at once, until the time runs out or the player's
 * immortal rank is too low.
 */
export class Climb extends Trial {
  private readonly copy = findCopy(this.copyId)
  private level: number
  private startedAt = 0
  private cancelLevel = () => {}

  constructor(
    private readonly hero: Hero,
    copyId: number,
  ) {
    const level = copyBookOf(hero.role).countDone(copyId, 'todayMaxMission')
    super([hero], copyId, findCopy(copyId).missions[level]!, { seconds: 0 })
    this.level = level
    this.beginLevel()
  }

  protected getResultStage() {
    return this.level
  }

  protected handleDeath() {
    this.sendMonsterCounts()
    if (this.monstersLeft > 0) return
    this.finishLevel()
    const { copy, hero, level } = this
    const nextMission = copy.missions[level]
    if (!nextMission || nextMission.needXianwei > hero.role.self.xianwei) {
      hero.player?.send(ProtocolCodes.COPY_FINISH)
      return
    }
    // There is no pause between two levels in which he could heal by himself.
    if (!hero.isDead) hero.heal(hero.maxHp)
    this.beginLevel()
  }

  private finishLevel() {
    const { copyId, copy, hero, level } = this
    const book = copyBookOf(hero.role)
    const record = this.recordOf(hero)
    const next = this.isLeap(book.countDone(copyId, 'maxMission')) ? level + LEAP : level + 1
    // A leap also gives the awards of the levels in between.
    for (const mission of copy.missions.slice(level, next))
      this.reward(hero, awardsFor(hero.role, copyId, mission, record.midnight))
    book.setDone(copyId, next, isOfToday(hero.role, record))
    this.level = next
    this.sendProgress()
    this.cancelLevel()
  }

  override sendTime(player: ActivePlayer) {
    const total = this.copy.missions[this.level]?.copyTime ?? 0
    player.post(timeReply, { left: this.levelTimeLeft, total })
  }

  override sendWaves() {
    this.hero.player?.post(wavesReply, {
      copyId: this.copyId,
      wave: this.level + 1,
      totalWaves: this.copy.missions.length,
      monsters: this.monstersLeft,
      totalMonsters: this.monsterCount,
      leftTime: this.levelTimeLeft,
      exp: 0,
      copper: 0,
    })
  }

  override leave(hero: Hero) {
    this.cancelLevel()
    super.leave(hero)
  }

  private get levelTimeLeft() {
    const { copyTime = 0 } = this.copy.missions[this.level] ?? {}
    return Math.max(0, this.startedAt + copyTime - this.world.clock.secondsWithoutSkips)
  }

  private beginLevel() {
    const { copy, level, world } = this
    const mission = copy.missions[level]!
    const { bossId, copyTime } = mission
    const height = level / copy.missions.length
    this.monsters.clear()
    this.monsterCount = findMonsterRow(bossId)!.isBoss ? 1 : MONSTERS_PER_LEVEL
    this.startedAt = world.clock.secondsWithoutSkips
    const factor = EASIEST_FACTOR + (HARDEST_FACTOR - EASIEST_FACTOR) * height ** 2
    const homes = around(cavePlaces.ghostHall, this.monsterCount, 110)
    this.spawnMonsters(bossId, homes, limitFactor(this.hero, mission, factor))
    this.cancelLevel = world.clock.after(copyTime * 1000, () => this.close())
    this.sendWaves()
  }

  /** Only a fast victory leads to a leap: the client offers it during the first part of the level's time. */
  private isLeap(best: number) {
    const { copy, copyId, level, startedAt, world } = this
    const number = level + 1
    if (number % LEAP !== 0 || number >= copy.missions.length || best < number + LEAP) return false
    const part = copyId === copies.TONGTIAN_COPYID ? 2 : 4
    return (
      world.clock.secondsWithoutSkips - startedAt <= Math.ceil(copy.missions[level]!.copyTime / part - 0.5)
    )
  }

  private sendProgress() {
    const { maxMission, todayMaxMission } = copyBookOf(this.hero.role).get(this.copyId)
    const values = { copyId: this.copyId, best: maxMission, bestToday: todayMaxMission }
    this.hero.player?.post(bestMissionReply, values)
  }
}
