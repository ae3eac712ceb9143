import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { guardCopyReply, wavesReply } from '../../../../src/features/copy/copyMessages'
import { TeamMember } from '../../../../src/features/copy/TeamCopyInfo'
import { filled } from '../../../../src/net/wire'
import { copies, copyMonsterId } from '../../../content/copies'
import { monsters } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { scaleMonster } from '../../world/monsterStats'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { GROUP_RADIUS, Trial } from './Trial'

const WAVE_COUNT = 10
/** The longest time between the beginnings of two waves. */
const WAVE_SECONDS = 60
/** The time between a beaten wave and the next one. */
const PAUSE_SECONDS = 5
const MONSTERS_PER_WAVE = 3
/** The waves take turns with this many kinds of monsters. */
const FOE_KINDS = 3
/** Strength of the monsters, compared with the players. It grows from wave to wave. */
const MONSTER_STRENGTH_IN_FIRST_WAVE = 0.3
const MONSTER_STRENGTH_IN_LAST_WAVE = 1.5
/** The fairy survives this many hits of a monster of the first wave. */
const FAIRY_HITS = 240

/**
 * Ten waves of monsters attack a fairy. The next one comes soon after the present one is beaten, and at the latest after
 * a minute. The players win if they beat the last one while she lives.
 */
export class FairyGuard extends Trial {
  private readonly fairy: Fairy
  private wave = 0
  private nextWaveAt = 0
  private cancelNextWave = () => {}

  constructor(heroes: readonly Hero[]) {
    super(heroes, copies.SHOUHU_COPYID, findCopy(copies.SHOUHU_COPYID).missions[0]!, { seconds: 0 })
    const row = findMonsterRow(monsters.fairy.id)!
    const firstWave = scaleMonster(row, heroes, MONSTER_STRENGTH_IN_FIRST_WAVE)
    const stats = { ...firstWave, hp: firstWave.attack * FAIRY_HITS, attack: 0 }
    this.fairy = new Fairy(this, row, cavePlaces.throne, stats)
    this.addMonster(this.fairy)
    this.beginWave()
  }

  /** The result shows the number of the mission. This copy has only one. */
  protected getResultStage() {
    return 1
  }

  override get isOver() {
    return this.fairy.isDead || (this.monstersLeft === 0 && this.wave === WAVE_COUNT)
  }

  protected override get monstersLeft() {
    return super.monstersLeft - (this.fairy.isDead ? 0 : 1)
  }

  protected handleDeath(monster: Monster) {
    if (monster === this.fairy) return this.close()
    if (!this.isOver) {
      if (this.monstersLeft === 0) this.hurryNextWave()
      return
    }
    for (const hero of this.participants) {
      this.reward(hero, awardsFor(hero.role, this.copyId, this.mission, this.recordOf(hero).midnight))
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
  }

  override sendWaveProgress() {
    const { participants, fairy } = this
    const waves = {
      copyId: this.copyId,
      wave: this.wave,
      totalWaves: WAVE_COUNT,
      monsters: this.monstersLeft,
      totalMonsters: this.monsterCount,
      leftTime: Math.max(0, this.nextWaveAt - this.world.clock.secondsWithoutSkips),
      exp: 0,
      copper: 0,
    }
    const guard = {
      npcHp: Math.ceil((fairy.hp / fairy.maxHp) * 100),
      members: participants.map(({ role: { self } }) => filled(TeamMember, self)),
    }
    for (const { player } of participants) {
      player?.post(wavesReply, waves)
      player?.post(guardCopyReply, guard)
    }
  }

  /** The countdown shows the time until the next wave. */
  override sendTime() {
    this.sendWaveProgress()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    if (this.participants.length === 0) this.cancelNextWave()
    else this.sendWaveProgress()
  }

  private beginWave() {
    const factor =
      MONSTER_STRENGTH_IN_FIRST_WAVE +
      ((MONSTER_STRENGTH_IN_LAST_WAVE - MONSTER_STRENGTH_IN_FIRST_WAVE) * this.wave) / (WAVE_COUNT - 1)
    this.monsterCount = this.monstersLeft + MONSTERS_PER_WAVE
    const homes = around(cavePlaces.golemBridge, MONSTERS_PER_WAVE, GROUP_RADIUS)
    const raiders = this.spawnMonsters(copyMonsterId(this.wave % FOE_KINDS), homes, factor)
    for (const raider of raiders) raider.turnAgainst(this.fairy)
    this.wave++
    this.scheduleNextWave(WAVE_SECONDS)
  }

  private hurryNextWave() {
    if (this.nextWaveAt - this.world.clock.secondsWithoutSkips > PAUSE_SECONDS)
      this.scheduleNextWave(PAUSE_SECONDS)
  }

  private scheduleNextWave(seconds: number) {
    const { clock } = this.world
    this.cancelNextWave()
    this.nextWaveAt = clock.secondsWithoutSkips + seconds
    if (this.wave < WAVE_COUNT) this.cancelNextWave = clock.after(seconds * 1000, () => this.beginWave())
    this.sendWaveProgress()
  }
}

/** Stands still and never attacks. The players see her hit points. */
class Fairy extends Monster {
  private lastSentHp = this.hp

  override tick() {
    if (this.hp === this.lastSentHp) return
    this.lastSentHp = this.hp
    if (this.zone instanceof FairyGuard) this.zone.sendWaveProgress()
  }
}
