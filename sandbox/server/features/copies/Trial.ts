import type { CopyMissionTemplateInfo } from '../../../../src/data/templates/CopyTemplateList'
import type { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../../src/engine/geometry'
import { monstersReply } from '../../../../src/features/copy/copyMessages'
import { CopyResult, copyResultReply } from '../../../../src/features/copy/copyResults'
import { filled } from '../../../../src/net/wire'
import { deliver, sumUp } from '../../goods'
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
import { refundEntry } from './prices'
import { sendStarsAndBoxes } from './updates'

/**
 * Clients leave by themselves two seconds after the last monster. After this time the server moves everybody else out.
 */
const LEAVE_DELAY_MS = 6000

/** Monsters that appear together stand on a circle of this radius. */
export const GROUP_RADIUS = 110

/** How a player's run ended. `CopyResult` says what `stage` and `value` mean in each copy. */
interface Outcome {
  copyId: number
  stage: number
  value: number
  /** Holds the rewards of the whole run, also if the copy has several maps. */
  record: RunRecord
  isWon: boolean
  /** Shown to a player who has won nothing. */
  leaveMessage: string
}

/** The result of the last copy that a role has left, until the player has seen it. */
const unseenOutcomeOf = perOwner((_role: Role) => ({ value: null as Outcome | null }))

/** A copy in which one player or a team can win something. */
export abstract class Trial extends CopyInstance {
  protected monsterCount = 0

  constructor(
    /** Monsters are scaled to the strength of these heroes, without those who have left the copy. */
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
      if (!hero.player) return
      this.claimRemaining(hero)
      if (hero.isDisconnected) refundEntry(hero.role, this.recordOf(hero))
      this.saveOutcome(hero)
    })
  }

  private saveOutcome(hero: Hero) {
    const record = this.recordOf(hero)
    unseenOutcomeOf(hero.role).value = {
      copyId: this.copyId,
      stage: this.getResultStage(hero),
      value: this.getResultValue(hero),
      record,
      isWon: record.unreadGains.length > 0 || this.hasWon(hero),
      leaveMessage: this.getLeaveMessage(hero),
    }
  }

  /** The `stage` of the result: the number of the mission, the player's rank and so on, see `CopyResult`. */
  protected abstract getResultStage(hero: Hero): number
  protected abstract handleDeath(monster: Monster): void

  /** Gives a leaving player what he has earned and not claimed. */
  protected claimRemaining(_hero: Hero) {}

  /** The `value` of the result, see `CopyResult`. */
  protected getResultValue(_hero: Hero) {
    return 0
  }

  /** Whether the hero has won something besides the gifts in his record. */
  protected hasWon(_hero: Hero) {
    return false
  }

  /** The text for a player who leaves the copy and has won nothing. */
  protected getLeaveMessage(_hero: Hero) {
    return '挑战结束，未获得奖励'
  }

  protected get monstersLeft() {
    return [...this.monsters.values()].filter(({ isDead }) => !isDead).length
  }

  override sendMonsterCounts() {
    for (const { player } of this.participants)
      player?.post(monstersReply, { left: this.monstersLeft, total: this.monsterCount })
  }

  /** Spawns a monster at each of these points. With the factor 1 they are as strong as the players. */
  protected spawnMonsters(monsterId: number, homes: readonly Readonly<Point>[], factor: number) {
    const row = findMonsterRow(monsterId)!
    const spawned = homes.map(home => this.makeMonster(row, home, factor))
    for (const monster of spawned) {
      this.addMonster(monster)
      this.showMonster(monster)
    }
    return spawned
  }

  protected makeMonster(row: MonsterTemplateInfo, home: Readonly<Point>, factor: number) {
    return new Monster(this, row, this.ground.nearestOpen(home), this.statsFor(row, factor))
  }

  protected statsFor(row: MonsterTemplateInfo, factor: number) {
    const challengerRoles = this.challengers.map(({ role }) => role)
    const present = this.participants.filter(({ role }) => challengerRoles.includes(role))
    return scaleMonster(row, present.length > 0 ? present : this.challengers, factor)
  }

  /** Gives the awards at once. The player sees a list of them when he has left the copy. */
  protected reward(hero: Hero, gifts: readonly Gift[]) {
    if (!hero.player) return
    const record = this.recordOf(hero)
    record.unreadGains.push(...gifts)
    // A player who has won something gets no refund if he loses his connection.
    record.fee = null
    deliver(hero.role, gifts, { title: '副本奖励', text: '未能当场领取的副本奖励随信附上。' })
    // After a lost connection the role may play on with another player object.
    this.world.actionDone.emit(this.world.findPlayer(hero.id) ?? hero.player, 'copy', this.copyId, 1)
  }

  protected closeSoon() {
    this.world.clock.after(LEAVE_DELAY_MS, () => this.close())
  }
}

/** Shows the result of a copy to a player who has left it, when he arrives outside. A new login discards the result. */
export function showResultsOutside(world: World) {
  world.playerEntered.listen(({ role }) => {
    unseenOutcomeOf(role).value = null
  })
  world.playerArrived.listen((player, zone) => {
    const unseen = unseenOutcomeOf(player.role)
    if (zone.copyId > 0 || !unseen.value) return
    sendOutcome(player, unseen.value)
    unseen.value = null
    // When a client leaves a copy, it forgets which boxes are opened.
    sendStarsAndBoxes(player)
  })
}

function sendOutcome(player: ActivePlayer, { copyId, stage, value, record, isWon, leaveMessage }: Outcome) {
  const unreadGains = record.unreadGains.splice(0)
  if (!isWon) return player.tip(leaveMessage)
  const gains = sumUp(unreadGains).map(([templateId, count]) => ({ templateId, count }))
  player.post(copyResultReply, { copyId, result: filled(CopyResult, { stage, value, gains }) })
}
