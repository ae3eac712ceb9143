import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { wavesReply } from '../../../../src/features/copy/copyMessages'
import { copies } from '../../../content/copies'
import { collects } from '../../../content/ids'
import { around, cavePlaces } from '../../../content/places'
import { rowsOf } from '../../rows'
import type { Hero } from '../../world/Hero'
import { Plant } from '../../world/Plant'
import { awardsFor } from './awards'
import { findCopy } from './CopyBook'
import { Trial } from './Trial'

const FOES = 3
const STRENGTH = 0.5
const [MOUNT, , , , TREASURE] = copies.NEWLY_COPYIDLIST

/** What is gathered in a wave, in place of a fight. */
const plants: Readonly<Record<number, Readonly<Record<number, number>>>> = {
  [MOUNT!]: { 2: collects.deerGrass },
  [TREASURE!]: { 2: collects.sealHerb, 4: collects.sealedChest },
}

/** What newcomers play through, wave by wave. It has no loser: who leaves may try again. */
export class Story extends Trial {
  private readonly waves = findCopy(this.copyId).missions
  private wave = 0

  constructor(hero: Hero, copyId: number) {
    super([hero], copyId, findCopy(copyId).missions[0]!)
    this.plucked.follow((_, { row }) => {
      if (row.id === plants[copyId]?.[this.wave]) this.goOn()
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
    const { copyId, endsAt, left, total, wave, waves, world } = this
    for (const { player } of this.company) {
      player?.post(wavesReply, {
        copyId,
        wave,
        totalWaves: waves.length,
        monsters: left,
        totalMonsters: total,
        leftTime: Math.max(0, endsAt - world.clock.seconds),
        exp: 0,
        copper: 0,
      })
    }
  }

  private goOn() {
    const mission = this.waves[this.wave]
    if (!mission) return this.win()
    this.wave++
    const plant = rowsOf(CollectTemplateInfo).find(({ id }) => id === plants[this.copyId]?.[this.wave])
    this.total = plant ? 0 : FOES
    if (!plant) this.call(mission.bossId, around(cavePlaces.ghostHall, FOES, 110), STRENGTH)
    for (const place of plant?.places ?? []) {
      const grown = new Plant(this.world.zones.nextId(), plant!, place)
      this.addPlant(grown)
      this.showPlant(grown)
    }
    this.tellWaves()
  }

  private win() {
    for (const hero of this.company) {
      this.reward(hero, awardsFor(hero.role, this.copyId, this.mission))
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
  }
}
