import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import { bestMissionReply, timeReply, wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { maps } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import type { ActivePlayer } from '../../Player'
import { isOfToday } from '../../RunRecord'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { awardsFor } from './awards'
import { copyBookOf, findCopy } from './CopyBook'
import { GROUP_RADIUS, Trial } from './Trial'
import { mailTowerBoxesBetween } from './towerBoxes'

/** Monsters on a level without a boss. */
const MONSTERS_PER_LEVEL = 3
/** At the end of every fifth level the player can jump up by this many levels, if he has won them before. */
const JUMP_LEVELS = 5
/** Strength of the monsters in a tower, compared with the player. It grows from level to level. */
const MONSTER_STRENGTH_ON_FIRST_LEVEL = 0.25
const MONSTER_STRENGTH_ON_LAST_LEVEL = 3

/**
 * Limits the monsters' strength to the combat power that the mission recommends. Without a limit they would grow with
 * the player, and the mission would never become easier for him.
 */
export function limitByCombatPower(
  { role }: Hero,
  { recommendCombat }: CopyMissionTemplateInfo,
  factor: number,
) {
  return Math.min(factor, recommendCombat / role.self.combat)
}

/**
 * A player's climb in one of the towers. Each level has a few monsters, and the next one follows at once, until the
 * time runs out or the player's immortal rank is too low.
 */
export class Climb extends Trial {
  private readonly copy = findCopy(this.copyId)
  /** The index of the present level, which is also the number of levels won. */
  private level: number
  /** When the level began, by `clock.secondsWithoutSkips`. */
  private startedAt = 0
  private cancelLevelTimeout = () => {}

  constructor(
    private readonly hero: Hero,
    copyId: number,
  ) {
    const level = copyBookOf(hero.role).countDoneToday(copyId)
    const { id: mapId } = copyId === copies.YAOTA_COPYID ? maps.demonTower : maps.skyTower
    super([hero], copyId, findCopy(copyId).missions[level]!, { seconds: 0, mapId })
    this.level = level
    this.beginLevel()
  }

  /** The result shows how many levels the player has won. */
  protected getResultStage() {
    return this.level
  }

  protected handleDeath() {
    this.sendMonsterCounts()
    if (this.monstersLeft > 0) return
    this.finishLevel()
    const { copy, hero, level } = this
    const nextMission = copy.missions[level]
    const mayClimbOn = nextMission && hero.role.self.xianwei >= nextMission.needXianwei
    if (!mayClimbOn) {
      hero.player?.send(ProtocolCodes.COPY_FINISH)
      return
    }
    // The next level follows without a pause in which the hero could heal by himself.
    if (!hero.isDead) hero.heal(hero.maxHp)
    this.beginLevel()
  }

  private finishLevel() {
    const { copyId, copy, hero, level } = this
    const book = copyBookOf(hero.role)
    const record = this.recordOf(hero)
    const nextLevel = level + (this.hasEarnedJump() ? JUMP_LEVELS : 1)
    // A jump also gives the awards of the levels in between.
    for (const mission of copy.missions.slice(level, nextLevel)) {
      this.reward(hero, awardsFor(hero.role, copyId, mission, record.midnight))
    }
    const beganToday = isOfToday(hero.role, record)
    book.setWonMissions(copyId, nextLevel, { isOfToday: beganToday })
    if (!beganToday && copyId === copies.YAOTA_COPYID) mailTowerBoxesBetween(hero.role, level, nextLevel)
    this.level = nextLevel
    this.sendProgress()
  }

  override sendTime(player: ActivePlayer) {
    const total = this.copy.missions[this.level]?.copyTime ?? 0
    player.post(timeReply, { left: this.levelTimeLeft, total })
  }

  override sendWaveProgress() {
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
    this.cancelLevelTimeout()
    super.leave(hero)
  }

  private get levelTimeLeft() {
    const { copyTime = 0 } = this.copy.missions[this.level] ?? {}
    return Math.max(0, this.startedAt + copyTime - this.world.clock.secondsWithoutSkips)
  }

  private beginLevel() {
    const { copy, level, world } = this
    const mission = copy.missions[level]
    const { bossId, copyTime } = mission
    this.monsters.clear()
    this.monsterCount = findMonsterRow(bossId)!.isBoss ? 1 : MONSTERS_PER_LEVEL
    const progress = level / copy.missions.length
    const factor =
      MONSTER_STRENGTH_ON_FIRST_LEVEL +
      (MONSTER_STRENGTH_ON_LAST_LEVEL - MONSTER_STRENGTH_ON_FIRST_LEVEL) * progress ** 2
    const homes = around(cavePlaces.ghostHall, this.monsterCount, GROUP_RADIUS)
    this.spawnMonsters(bossId, homes, limitByCombatPower(this.hero, mission, factor))
    this.startedAt = world.clock.secondsWithoutSkips
    this.cancelLevelTimeout()
    this.cancelLevelTimeout = world.clock.after(copyTime * 1000, () => this.close())
    this.sendWaveProgress()
  }

  /** Whether the client offers a jump on this level, and the player has won it in the first part of its time. */
  private hasEarnedJump() {
    const { copy, copyId, hero, level, startedAt, world } = this
    const levelNumber = level + 1
    const isOffered =
      levelNumber % JUMP_LEVELS === 0 &&
      levelNumber < copy.missions.length &&
      copyBookOf(hero.role).countDoneEver(copyId) >= levelNumber + JUMP_LEVELS
    // The first half of the time in the sky tower, the first quarter in the demon tower.
    const timeDivisor = copyId === copies.TONGTIAN_COPYID ? 2 : 4
    // Rounded in the same way as the client's countdown for the jump.
    const timeForJump = Math.ceil(copy.missions[level].copyTime / timeDivisor - 0.5)
    return isOffered && world.clock.secondsWithoutSkips - startedAt <= timeForJump
  }

  private sendProgress() {
    const { maxMission, todayMaxMission } = copyBookOf(this.hero.role).get(this.copyId)
    const values = { copyId: this.copyId, best: maxMission, bestToday: todayMaxMission }
    this.hero.player?.post(bestMissionReply, values)
  }
}
