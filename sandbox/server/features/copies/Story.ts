import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import { trials } from '../../../content/trials'
import { sendStrength } from '../../growth'
import { rowsOf } from '../../rows'
import { COMPANIONS, unlockCompanion } from '../../strength'
import type { Hero } from '../../world/Hero'
import { Plant } from '../../world/Plant'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { Trial } from './Trial'

/** Weak enough for a newcomer with the equipment that the story has given him. */
const STRENGTH = { crowd: 0.4, leader: 0.2 }
/** Most waves begin with a dialogue. Its two pages turn by themselves within this time, in milliseconds. */
const DIALOGUE_TIME = 10_000

/**
 * A copy of the story for newcomers, wave by wave, which unlocks a companion. It cannot be lost: a player who leaves may
 * try again.
 */
export class Story extends Trial {
  /** The place of this copy in the story. */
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

  protected getResultStage() {
    return 1
  }

  protected handleDeath() {
    if (this.monstersLeft === 0) this.beginNextWave()
  }

  override sendWaves() {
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
    const { leader, crowd = [], plant } = next
    const foes = leader ? [leader, ...crowd] : crowd
    this.wave++
    this.monsterCount = foes.length
    const homes = around(cavePlaces.ghostHall, foes.length, 110)
    for (const [i, foe] of foes.entries()) {
      this.spawnMonsters(foe.id, [homes[i]], foe === leader ? STRENGTH.leader : STRENGTH.crowd)
    }
    for (const foe of this.monsters.values()) foe.peacefulUntil = this.world.clock.now + DIALOGUE_TIME
    if (plant) this.growPlants(plant)
    this.sendWaves()
  }

  private growPlants(plantId: number) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === plantId)!
    for (const place of row.places) {
      const grown = new Plant(this.world.zones.nextId(), row, place)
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
      sendStrength(hero.player)
      hero.player.send(ProtocolCodes.COPY_FINISH)
    }
  }
}
