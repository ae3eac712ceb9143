import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { guardReply, wavesReply } from '../../../../src/features/copy/copyMessages'
import { TeamMember } from '../../../../src/features/copy/TeamCopyInfo'
import { filled } from '../../../../src/net/wire'
import { copies, foe } from '../../../content/copies'
import { monsters } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { measure } from '../../world/measure'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { Trial } from './Trial'

const WAVES = 10
const WAVE_TIME = 60
const RAIDERS = 3
/** Of the first wave and of the last one. */
const EASIEST = 0.3
const HARDEST = 1.5
/** So many blows of the first wave she bears. */
const ENDURANCE = 240

/** Ten waves, one a minute, go for the fairy. Who beats the last one while she lives has won. */
export class FairyGuard extends Trial {
  private readonly fairy: Fairy
  private wave = 0
  private nextWave = 0
  private cancelWave = () => {}

  constructor(heroes: readonly Hero[]) {
    super(heroes, copies.SHOUHU_COPYID, findCopy(copies.SHOUHU_COPYID).missions[0]!, { seconds: 0 })
    const row = findMonsterRow(monsters.fairy.id)!
    const strength = measure(row, heroes, EASIEST)
    this.fairy = new Fairy(this, row, cavePlaces.throne, {
      ...strength,
      hp: strength.attack * ENDURANCE,
      attack: 0,
    })
    this.addMonster(this.fairy)
    this.begin()
  }

  protected getStage() {
    return 1
  }

  override get isOver() {
    return this.fairy.isDead || (this.left === 0 && this.wave === WAVES)
  }

  protected override get left() {
    return super.left - (this.fairy.isDead ? 0 : 1)
  }

  protected lose(monster: Monster) {
    if (monster === this.fairy) return this.close()
    if (!this.isOver) return
    for (const hero of this.company) {
      this.reward(hero, awardsFor(hero.role, this.copyId, this.mission, this.recordOf(hero).day))
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
  }

  override tellWaves() {
    const { copyId, company, fairy, left, total, wave } = this
    const leftTime = Math.max(0, this.nextWave - this.world.clock.played)
    const waves = { copyId, wave, totalWaves: WAVES, monsters: left, totalMonsters: total }
    const members = company.map(({ role: { self } }) => filled(TeamMember, self))
    for (const { player } of company) {
      player?.post(wavesReply, { ...waves, leftTime, exp: 0, copper: 0 })
      player?.post(guardReply, { npcHp: Math.ceil((fairy.hp / fairy.maxHp) * 100), members })
    }
  }

  /** What is counted down is the way to the next wave. */
  override tellTime() {
    this.tellWaves()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    if (this.company.length === 0) this.cancelWave()
    else this.tellWaves()
  }

  private begin() {
    const { clock } = this.world
    const strength = EASIEST + ((HARDEST - EASIEST) * this.wave) / (WAVES - 1)
    const known = new Set(this.monsters.values())
    this.total = this.left + RAIDERS
    this.call(foe(this.wave % RAIDERS), around(cavePlaces.golemBridge, RAIDERS, 110), strength)
    // They have no eyes for anybody else.
    for (const raider of this.monsters.values()) if (!known.has(raider)) raider.hurt(0, this.fairy)
    this.wave++
    this.nextWave = clock.played + WAVE_TIME
    if (this.wave < WAVES) this.cancelWave = clock.after(WAVE_TIME * 1000, () => this.begin())
    this.tellWaves()
  }
}

/** Stands where she is, and strikes nobody. */
class Fairy extends Monster {
  private lastLife = this.hp

  override beat() {
    if (this.hp === this.lastLife) return
    this.lastLife = this.hp
    if (this.zone instanceof FairyGuard) this.zone.tellWaves()
  }
}
