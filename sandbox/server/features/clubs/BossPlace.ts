import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import { areClubMates, isNewMember } from '../../clubs'
import type { Playing } from '../../Player'
import { findMonsterRow } from '../../rows'
import type { Hero } from '../../world/Hero'
import { measure } from '../../world/measure'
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

  /** Who fights on without a stronger one has no more before him than befits who is left. */
  override leave(hero: Hero) {
    super.leave(hero)
    if (!this.isNeeded) return
    for (const foe of this.monsters.values())
      if (foe instanceof ClubFoe && !foe.isDead) foe.weaken(this.measureLife(foe.row))
  }

  /** His clock counts from when the fight began. */
  override tellTime(player: Playing) {
    this.fight.tell(player)
  }

  call(bossId: number) {
    const row = findMonsterRow(bossId)!
    const players = this.players.map(({ hero }) => hero)
    const strength = { ...measure(row, players), hp: this.measureLife(row) }
    const home = this.ground.nearestOpen(cavePlaces.throne)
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

  /** So much falls to each who is there, wayfarers too, by his own strength; nobody bears more for who stays away. */
  private measureLife(row: MonsterTemplateInfo) {
    return Math.round(measure(row, this.company).hp / Math.max(WHOLE_CLUB, this.company.length))
  }
}
