import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { copies } from '../../../content/copies'
import { around, throneSteps } from '../../../content/places'
import { areClubMates, isNewMember } from '../../clubs'
import { rowsOf } from '../../rows'
import type { Hero } from '../../world/Hero'
import { measure, type Strength } from '../../world/measure'
import { Place } from '../../world/Place'
import { findPeers } from '../../world/wayfarers'
import type { BossFight } from './BossFight'
import { ClubFoe } from './ClubFoe'

const SECOND = 1000
/** The client leaves by itself ten seconds after the last one. */
const GRACE = 14 * SECOND
/** Their rows say what so many can do. */
const WHOLE_CLUB = 10

/** Where they are fought. It ends with the last player, and is there again for the next one. */
export class BossPlace extends Place {
  private readonly stopNews: () => void

  constructor(private readonly fight: BossFight) {
    super(fight.club.world, { copyId: copies.CLUBBOSS_COPYID })
    this.stopNews = this.world.clock.every(SECOND, () => {
      for (const hero of this.company) fight.tellRanking(hero)
    })
    this.admitted.follow(({ hero }) => fight.tellRanking(hero))
    this.fell.follow(fighter => {
      if (fighter instanceof ClubFoe) fight.lose(fighter)
    })
  }

  get isOpen() {
    return this.company.length > 0
  }

  /** Those of the club who play without a client come with the first player. */
  override admit(hero: Hero) {
    const isFirst = !this.isOpen
    super.admit(hero)
    if (!isFirst) return
    const helpers = findPeers(hero).filter(({ role }) => areClubMates(role, hero.role) && !isNewMember(role))
    const places = around(this.arrival, helpers.length, 220)
    helpers.forEach((helper, i) => {
      helper.matchWith(hero)
      super.admit(helper, { at: this.ground.nearestOpen(places[i]!) })
    })
  }

  call(bossId: number, known?: Strength) {
    const row = rowsOf(MonsterTemplateInfo).find(({ id }) => id === bossId)!
    const strength = known ?? this.measure(row)
    const home = this.ground.nearestOpen(throneSteps)
    const foe = new ClubFoe(this, row, home, strength, (hero, damage) => this.fight.count(hero, damage))
    this.addMonster(foe)
    return foe
  }

  finish() {
    for (const hero of this.company) {
      this.fight.tellRanking(hero)
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
    this.world.clock.after(GRACE, () => this.close())
  }

  override close() {
    this.stopNews()
    super.close()
  }

  /** One counts for as much as those who came are on the average, and a small club has less to bear. */
  private measure(row: MonsterTemplateInfo) {
    const players = this.company.filter(({ player }) => player)
    const { hp, ...rest } = measure(row, players)
    const able = this.fight.club.members.filter(({ person }) => {
      const hero = this.world.findHero(person.id)
      return hero && !isNewMember(hero.role)
    })
    return { ...rest, hp: Math.round((hp / players.length) * Math.min(1, able.length / WHOLE_CLUB)) }
  }
}
