import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import { trials, type Wave } from '../../../content/trials'
import { updateAndSendStrength } from '../../growth'
import { rowsOf } from '../../rows'
import { COMPANIONS, unlockCompanion } from '../../strength'
import type { Hero } from '../../world/Hero'
import { Plant } from '../../world/Plant'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { GROUP_RADIUS, Trial } from './Trial'

/** Strength of the monsters compared with the player, who is a newcomer with the equipment that the story gave him. */
const STRENGTH = { crowd: 0.4, leader: 0.2 }
/**
 * Most waves begin with a dialogue, whose two pages turn by themselves. The monsters wait this long before they attack.
 */
const DIALOGUE_MS = 10_000

/**
 * A copy of the story for newcomers, wave by wave, which unlocks a companion. It cannot be lost: a player who leaves
 * may try again.
 */
export class Story extends Trial {
  /** The index of this copy among those of the story. */
  private readonly index = copies.NEWLY_COPYIDLIST.indexOf(this.copyId)
  private readonly waves = trials[this.index].waves
  /** The number of waves that have begun. */
  private wave = 0

  constructor(hero: Hero, copyId: number) {
    super([hero], copyId, findCopy(copyId).missions[0]!)
    this.gathered.listen((_hero, { row }) => {
      const presentWave = this.waves[this.wave - 1]
      if (row.id === presentWave?.plant) this.beginNextWave()
    })
    this.beginNextWave()
  }

  /** The result shows the number of the mission. This copy has only one. */
  protected getResultStage() {
    return 1
  }

  protected handleDeath() {
    if (this.monstersLeft === 0) this.beginNextWave()
  }

  override sendWaveProgress() {
    for (const { player } of this.participants) {
      player?.post(wavesReply, {
        copyId: this.copyId,
        wave: this.wave,
        totalWaves: this.waves.length,
        monsters: this.monstersLeft,
        totalMonsters: this.monsterCount,
        leftTime: this.timeLeft,
        exp: 0,
        copper: 0,
      })
    }
  }

  private beginNextWave() {
    const next = this.waves[this.wave]
    if (!next) return this.win()
    this.wave++
    this.spawnWave(next)
    if (next.plant) this.growPlants(next.plant)
    this.sendWaveProgress()
  }

  private spawnWave({ leader, crowd = [] }: Wave) {
    const rows = leader ? [leader, ...crowd] : crowd
    this.monsterCount = rows.length
    const homes = around(cavePlaces.ghostHall, rows.length, GROUP_RADIUS)
    for (const [i, row] of rows.entries()) {
      this.spawnMonsters(row.id, [homes[i]], row === leader ? STRENGTH.leader : STRENGTH.crowd)
    }
    for (const monster of this.monsters.values()) {
      monster.peacefulUntil = this.world.clock.now + DIALOGUE_MS
    }
  }

  private growPlants(plantId: number) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === plantId)!
    for (const pos of row.places) {
      const grown = new Plant(this.world.zones.nextId(), row, pos)
      this.addPlant(grown)
      this.showPlant(grown)
    }
  }

  private win() {
    const [type] = COMPANIONS[this.index]
    for (const hero of this.participants) {
      unlockCompanion(hero.role, type)
      this.reward(hero, awardsFor(hero.role, this.copyId, this.mission))
      if (!hero.player) continue
      updateAndSendStrength(hero.player)
      hero.player.send(ProtocolCodes.COPY_FINISH)
    }
  }
}
