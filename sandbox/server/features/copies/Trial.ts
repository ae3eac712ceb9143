import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { monstersReply } from '../../../../src/features/copy/copyMessages'
import { CopyResult, copyResultReply } from '../../../../src/features/copy/copyResults'
import { filled } from '../../../../src/net/wire'
import { deliver } from '../../goods'
import type { Gift } from '../../Inventory'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import type { RunRecord } from '../../RunRecord'
import { findMonsterRow } from '../../rows'
import type { World } from '../../World'
import { CopyInstance, type CopyInstanceOptions } from '../../world/CopyInstance'
import type { Hero } from '../../world/Hero'
import { Monster } from '../../world/Monster'
import { scaleMonster } from '../../world/monsterStats'
import { sumUp } from './awards'
import { refundEntry } from './prices'
import { sendStarsAndBoxes } from './updates'

/**
 * The client leaves two seconds after the last monster. After this time the server leads the others out, in
 * milliseconds.
 */
const LEAVE_TIME = 6000

/** How a player's run ended. The meaning of `stage` and `value` depends on the copy. */
interface Outcome {
  copyId: number
  stage: number
  value: number
  /** A copy may have several maps. The record has the gains of all of them. */
  record: RunRecord
  isWon: boolean
  /** What the player reads if he has won nothing. */
  farewell: string
}

/** The result of the last copy that a role has left, until the player has seen it. */
const unseenOutcomeOf = perOwner((_role: Role) => ({ value: null as Outcome | null }))

/** A copy in which one player or a team can win something. */
export abstract class Trial extends CopyInstance {
  protected monsterCount = 0

  constructor(
    /** The monsters are as strong as these heroes, or as those of them who are still there. */
    protected readonly challengers: readonly Hero[],
    copyId: number,
    protected readonly mission: CopyMissionTemplateInfo,
    options: Partial<CopyInstanceOptions> = {},
  ) {
    super(challengers[0]!.role.world, {
      copyId,
      missionId: mission.id,
      seconds: mission.copyTime,
      ...options,
    })
    this.died.listen(fighter => {
      if (fighter instanceof Monster) this.handleDeath(fighter)
    })
    this.departed.listen(hero => {
      if (hero.player) this.saveOutcome(hero)
    })
  }

  private saveOutcome(hero: Hero) {
    this.claimRemaining(hero)
    const record = this.recordOf(hero)
    if (hero.isDisconnected) refundEntry(hero.role, record)
    unseenOutcomeOf(hero.role).value = {
      copyId: this.copyId,
      stage: this.getResultStage(hero),
      value: this.getResultValue(hero),
      record,
      isWon: record.unreadGains.length > 0 || this.hasWon(hero),
      farewell: this.farewellTo(hero),
    }
  }

  /** The stage that the result shows; missions count from 1. */
  protected abstract getResultStage(hero: Hero): number
  protected abstract handleDeath(monster: Monster): void

  /** Gives a leaving player what he has earned and not claimed. */
  protected claimRemaining(_hero: Hero) {}

  /** The second number of the result. */
  protected getResultValue(_hero: Hero) {
    return 0
  }

  /** Whether the hero has won something that is not among his gains. */
  protected hasWon(_hero: Hero) {
    return false
  }

  /** What a player reads who leaves without any gains. */
  protected farewellTo(_hero: Hero) {
    return '挑战结束，未获得奖励'
  }

  protected get monstersLeft() {
    return [...this.monsters.values()].filter(({ isDead }) => !isDead).length
  }

  override sendMonsterCounts() {
    for (const { player } of this.participants)
      player?.post(monstersReply, { left: this.monstersLeft, total: this.monsterCount })
  }

  /** Spawns monsters that are as strong as the players, times the factor. */
  protected spawnMonsters(monsterId: number, homes: readonly Readonly<Point>[], factor: number) {
    const row = findMonsterRow(monsterId)!
    for (const home of homes) {
      const monster = this.makeMonster(row, home, factor)
      this.addMonster(monster)
      this.showMonster(monster)
    }
  }

  protected makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    return new Monster(this, row, this.ground.nearestOpen(home), this.strengthFor(row, factor))
  }

  protected strengthFor(row: MonsterTemplateInfo, factor: number) {
    const challengerRoles = this.challengers.map(({ role }) => role)
    const present = this.participants.filter(({ role }) => challengerRoles.includes(role))
    return scaleMonster(row, present.length > 0 ? present : this.challengers, factor)
  }

  /** Gives the awards at once. The window that lists them opens outside. */
  protected reward(hero: Hero, gifts: readonly Gift[]) {
    if (!hero.player) return
    const record = this.recordOf(hero)
    record.unreadGains.push(...gifts)
    record.fee = null
    deliver(hero.role, gifts, { title: '副本奖励', text: '未能当场领取的副本奖励随信附上。' })
    // After a lost connection the role may play on with another player object.
    this.world.actionDone.emit(this.world.findPlayer(hero.id) ?? hero.player, 'copy', this.copyId, 1)
  }

  protected closeSoon() {
    this.world.clock.after(LEAVE_TIME, () => this.close())
  }
}

/** Shows a player the result of a copy once he is outside. After a lost connection he is shown none. */
export function showResultsOutside(world: World) {
  world.playerEntered.listen(({ role }) => {
    unseenOutcomeOf(role).value = null
  })
  world.playerArrived.listen((player, zone) => {
    const unseen = unseenOutcomeOf(player.role)
    if (zone.copyId > 0 || !unseen.value) return
    sendOutcome(player, unseen.value)
    unseen.value = null
    // The client has forgotten the boxes when it left the copy.
    sendStarsAndBoxes(player)
  })
}

function sendOutcome(player: ActivePlayer, { copyId, stage, value, record, isWon, farewell }: Outcome) {
  const unreadGains = record.unreadGains.splice(0)
  if (!isWon) return player.tip(farewell)
  const gains = sumUp(unreadGains).map(([templateId, count]) => ({ templateId, count }))
  player.post(copyResultReply, { copyId, result: filled(CopyResult, { stage, value, gains }) })
}
