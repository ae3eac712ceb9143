import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { copies } from '../../../content/copies'
import { around, cavePlaces } from '../../../content/places'
import { areClubMates, isNewMember } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import { findMonsterRow } from '../../rows'
import { findBotsByLevel } from '../../world/bots'
import { CopyInstance } from '../../world/CopyInstance'
import type { Hero } from '../../world/Hero'
import { scaleMonster } from '../../world/monsterStats'
import type { BossFight } from './BossFight'
import { ClubFoe } from './ClubFoe'

const SECOND = 1000
/** The client leaves by itself ten seconds after the last boss. After this time the server leads the others out. */
const LEAVE_TIME = 14 * SECOND
/** The hit points in a boss's row are meant for this many fighters. */
const EXPECTED_FIGHTERS = 10
/** Distance of the bots from the player whom they accompany. */
const HELPER_DISTANCE = 220

/** The map on which a club fights its bosses. It closes with the last player, and the next one opens a new one. */
export class BossPlace extends CopyInstance {
  private readonly stopUpdates: () => void

  constructor(private readonly fight: BossFight) {
    super(fight.club.world, { copyId: copies.CLUBBOSS_COPYID })
    this.stopUpdates = this.world.clock.every(SECOND, () => {
      for (const hero of this.participants) fight.sendDamageRanking(hero)
    })
    this.admitted.listen(({ hero }) => fight.sendDamageRanking(hero))
    this.died.listen(fighter => {
      if (fighter instanceof ClubFoe) fight.handleBossDeath(fighter)
    })
  }

  get isOpen() {
    return this.participants.length > 0
  }

  /** The first player brings the bots of his club with him. */
  override admit(hero: Hero) {
    const isFirst = !this.isOpen
    super.admit(hero)
    if (!isFirst) return
    const helpers = findBotsByLevel(hero).filter(
      ({ role }) => areClubMates(role, hero.role) && !isNewMember(role),
    )
    const places = around(this.arrival, helpers.length, HELPER_DISTANCE)
    helpers.forEach((helper, i) => {
      helper.matchStrengthOf(hero)
      super.admit(helper, { at: this.ground.nearestOpen(places[i]) })
    })
  }

  /** When a strong fighter leaves, the boss loses hit points, so that the others can still beat it. */
  override leave(hero: Hero) {
    super.leave(hero)
    if (!this.shouldStayOpen) return
    for (const foe of this.monsters.values()) {
      if (foe instanceof ClubFoe && !foe.isDead) foe.lowerMaxHp(this.measureHitPoints(foe.row))
    }
  }

  /** The client counts from the beginning of the fight, not from the player's entry. */
  override sendTime(player: ActivePlayer) {
    this.fight.sendState(player)
  }

  spawnBoss(bossId: number) {
    const row = findMonsterRow(bossId)!
    const players = this.players.map(({ hero }) => hero)
    const strength = { ...scaleMonster(row, players), hp: this.measureHitPoints(row) }
    const home = this.ground.nearestOpen(cavePlaces.throne)
    const foe = new ClubFoe(this, row, home, strength, (hero, damage) => this.fight.countDamage(hero, damage))
    this.addMonster(foe)
    return foe
  }

  finish() {
    for (const hero of this.participants) {
      this.fight.sendDamageRanking(hero)
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
    this.world.clock.after(LEAVE_TIME, () => this.close())
  }

  override close() {
    this.stopUpdates()
    super.close()
  }

  /** Each fighter on the map, bots included, adds hit points by his own strength. Absent members add none. */
  private measureHitPoints(row: MonsterTemplateInfo) {
    const { participants } = this
    const fullHitPoints = scaleMonster(row, participants).hp
    return Math.round(fullHitPoints / Math.max(EXPECTED_FIGHTERS, participants.length))
  }
}
