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
import { ClubBoss } from './ClubBoss'

const RANKING_UPDATE_INTERVAL_MS = 1000
/** Clients leave by themselves ten seconds after the last boss. After this time the server moves everybody else out. */
const LEAVE_DELAY_MS = 14_000
/** The hit points in a boss's row are meant for this many fighters. */
const EXPECTED_FIGHTERS = 10
/** Distance of the bots from the point at which the player arrives. */
const HELPER_DISTANCE = 220

/**
 * The copy in which a club fights its bosses. It closes when the last player leaves; the next player opens a new one.
 */
export class ClubBossCopy extends CopyInstance {
  private readonly stopUpdates: () => void

  constructor(private readonly fight: BossFight) {
    super(fight.club.world, { copyId: copies.CLUBBOSS_COPYID })
    this.stopUpdates = this.world.clock.every(RANKING_UPDATE_INTERVAL_MS, () => {
      for (const hero of this.participants) fight.sendDamageRanking(hero)
    })
    this.admitted.listen(({ hero }) => fight.sendDamageRanking(hero))
    this.died.listen(fighter => {
      if (fighter instanceof ClubBoss) fight.handleBossDeath(fighter)
    })
  }

  get isOpen() {
    return this.participants.length > 0
  }

  override get isOver() {
    return !this.fight.isOpen
  }

  /** Bots of the club come together with the first player. */
  override admit(hero: Hero) {
    const isFirst = !this.isOpen
    super.admit(hero)
    if (!isFirst) return
    const helpers = findBotsByLevel(hero).filter(
      ({ role }) => areClubMates(role, hero.role) && !isNewMember(role),
    )
    const points = around(this.arrival, helpers.length, HELPER_DISTANCE)
    helpers.forEach((helper, i) => {
      helper.matchStrengthOf(hero)
      super.admit(helper, { at: this.ground.nearestOpen(points[i]) })
    })
  }

  /** When a strong fighter leaves, the boss loses hit points, so that the others can still beat it. */
  override leave(hero: Hero) {
    super.leave(hero)
    if (!this.shouldStayOpen) return
    for (const boss of this.monsters.values()) {
      if (boss instanceof ClubBoss && !boss.isDead) boss.lowerMaxHp(this.measureHitPoints(boss.row))
    }
  }

  /** The client counts from the beginning of the fight, not from the player's entry. */
  override sendTime(player: ActivePlayer) {
    this.fight.sendState(player)
  }

  spawnBoss(bossId: number) {
    const row = findMonsterRow(bossId)!
    const players = this.players.map(({ hero }) => hero)
    const stats = { ...scaleMonster(row, players), hp: this.measureHitPoints(row) }
    const home = this.ground.nearestOpen(cavePlaces.throne)
    const boss = new ClubBoss(this, row, home, stats, (hero, damage) => this.fight.countDamage(hero, damage))
    this.addMonster(boss)
    return boss
  }

  endAfterVictory() {
    for (const hero of this.participants) {
      this.fight.sendDamageRanking(hero)
      hero.player?.send(ProtocolCodes.COPY_FINISH)
    }
    this.world.clock.after(LEAVE_DELAY_MS, () => this.close())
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
