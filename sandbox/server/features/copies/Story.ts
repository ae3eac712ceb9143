import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import { trials } from '../../../content/trials'
import { sendStrength } from '../../growth'
import { rowsOf } from '../../rows'
import { COMPANIONS, openCompanion } from '../../strength'
import type { Hero } from '../../world/Hero'
import { Plant } from '../../world/Plant'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { Trial } from './Trial'

/** So strong that who fights by himself, in what the story gave him, comes through. */
const STRENGTH = { crowd: 0.4, leader: 0.2 }
/** Most waves begin with a talk, whose two pages turn by themselves in so many milliseconds. */
const READING = 10_000

/** What newcomers play through, wave by wave. It has no loser: who leaves may try again. */
export class Story extends Trial {
  private readonly index = copies.NEWLY_COPYIDLIST.indexOf(this.copyId)
  private readonly waves = trials[this.index]!.waves
  private wave = 0

  constructor(hero: Hero, copyId: number) {
    super([hero], copyId, findCopy(copyId).missions[0]!)
    this.plucked.follow((_, { row }) => {
      if (row.id === this.waves[this.wave - 1]?.plant) this.goOn()
    })
    this.goOn()
  }

  protected getStage() {
    return 1
  }

  protected lose() {
    if (this.left === 0) this.goOn()
  }

  override tellWaves() {
    const { copyId, left, timeLeft, total, wave, waves } = this
    for (const { player } of this.company) {
      player?.post(wavesReply, {
        copyId,
        wave,
        totalWaves: waves.length,
        monsters: left,
        totalMonsters: total,
        leftTime: timeLeft,
        exp: 0,
        copper: 0,
      })
    }
  }

  private goOn() {
    const next = this.waves[this.wave]
    if (!next) return this.win()
    const { leader, crowd = [], plant } = next
    const foes = leader ? [leader, ...crowd] : crowd
    this.wave++
    this.total = foes.length
    const homes = around(cavePlaces.ghostHall, foes.length, 110)
    for (const [i, foe] of foes.entries())
      this.call(foe.id, homes.slice(i, i + 1), foe === leader ? STRENGTH.leader : STRENGTH.crowd)
    for (const foe of this.monsters.values()) foe.peaceUntil = this.world.clock.now + READING
    if (plant) this.grow(plant)
    this.tellWaves()
  }

  private grow(plantId: number) {
    const row = rowsOf(CollectTemplateInfo).find(({ id }) => id === plantId)!
    for (const place of row.places) {
      const grown = new Plant(this.world.zones.nextId(), row, place)
      this.addPlant(grown)
      this.showPlant(grown)
    }
  }

  /** Only who comes through has earned his companion. */
  private win() {
    const [type] = COMPANIONS[this.index]!
    for (const hero of this.company) {
      openCompanion(hero.role, type)
      this.reward(hero, awardsFor(hero.role, this.copyId, this.mission))
      if (!hero.player) continue
      sendStrength(hero.player)
      hero.player.send(ProtocolCodes.COPY_FINISH)
    }
  }
}
