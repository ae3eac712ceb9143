import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { timeReply } from '../../../src/features/copy/copyMessages'
import { copies } from '../../content/copies'
import { maps } from '../../content/ids'
import { caveArrival } from '../../content/places'
import type { ActivePlayer } from '../Player'
import { beginRecord, findRecord, type RunRecord } from '../RunRecord'
import { Signal } from '../Signal'
import type { World } from '../World'
import type { Fighter } from './Fighter'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { leaveZoneFor, moveToZone } from './moveToZone'
import { Zone } from './Zone'
import { findMapRow } from './Zones'

export interface CopyInstanceOptions {
  /** The id by which the client finds its rules for this copy. */
  copyId: number
  /** 0 if the client shows no mission. */
  missionId?: number
  /** The map of the copy, by default that of the cave. */
  mapId?: number
  arrival?: Readonly<Point>
  /** After this time everyone is moved out. */
  seconds?: number
}

/**
 * A private instance of a map for one player or many (a copy). It closes when the last player leaves. A player who logs
 * out in it finds himself outside at the next login.
 */
export class CopyInstance extends Zone {
  override readonly copyId: number
  readonly missionId: number
  /** In seconds, on the same clock as `now`. 0 means no time limit. */
  readonly endsAt: number
  private readonly seconds: number
  /** Emitted after the client has entered the copy and before it loads the map: listeners send what its panels need. */
  readonly admitted = new Signal<[ActivePlayer]>()
  /** Emitted when a hero has left, was moved out or has logged out. */
  readonly departed = new Signal<[Hero]>()
  /**
   * In copies where players fight each other, heroes of the same camp are allies. A hero without a camp is everyone's
   * enemy.
   */
  readonly camps = new Map<Hero, number>()
  /** Includes players whose client is still loading the map. */
  private readonly members = new Set<Hero>()
  private readonly cancelEnd: () => void

  constructor(world: World, options: CopyInstanceOptions) {
    const { copyId, missionId = 0, mapId = maps.cave.id, arrival = caveArrival, seconds = 0 } = options
    super(world, findMapRow(mapId)!, arrival)
    this.copyId = copyId
    this.missionId = missionId
    this.seconds = seconds
    this.endsAt = seconds > 0 ? this.now + seconds : 0
    this.cancelEnd = seconds > 0 ? this.scheduleEnd() : () => {}
    world.zones.instances.add(this)
  }

  /** Players and bots, including those whose client is still loading the map. */
  get participants(): readonly Hero[] {
    return [...this.members]
  }

  protected get players() {
    return this.participants.flatMap(({ player }) => player ?? [])
  }

  /** The instance closes as soon as this is false. */
  protected get shouldStayOpen() {
    return this.players.length > 0
  }

  /** In seconds. */
  protected get timeLeft() {
    return Math.max(0, this.endsAt - this.now)
  }

  /**
   * Whether the instance ends at a time of the calendar, like an event. Otherwise time skipped by a developer does not
   * shorten it.
   */
  protected get endsByCalendar() {
    return false
  }

  private get now() {
    const { clock } = this.world
    return this.endsByCalendar ? clock.seconds : clock.secondsWithoutSkips
  }

  private scheduleEnd() {
    const { clock } = this.world
    const close = () => this.close()
    const delay = this.seconds * 1000
    return this.endsByCalendar ? clock.countDown(delay, close) : clock.after(delay, close)
  }

  /** The hero's record of the present run. */
  recordOf(hero: Hero) {
    return findRecord(hero.role, this.copyId) ?? this.beginRun(hero)
  }

  /** Starts a new record: each entry is a run of its own. */
  protected beginRun({ role }: Hero): RunRecord {
    return beginRecord(role, this.copyId)
  }

  /** Takes the hero into the copy. `entries` is added to the client's own count of today's entries. */
  admit(hero: Hero, { entries = 0, at = this.findPlaceFor(hero) } = {}) {
    // A copy can have several maps. The client and the run stay the same when the hero moves between them.
    const wasInCopy = hero.assignedZone?.copyId === this.copyId
    leaveZoneFor(hero, this)
    this.members.add(hero)
    const record = wasInCopy ? this.recordOf(hero) : this.beginRun(hero)
    record.instance = this
    if (hero.player) {
      if (!wasInCopy) this.sendCopyEnter(hero.player, entries)
      this.admitted.emit(hero.player)
    }
    moveToZone(hero, this, at)
  }

  private sendCopyEnter(player: ActivePlayer, entries: number) {
    player.send(ProtocolCodes.COPY_ENTER, out => {
      out.writeInt(this.copyId)
      out.writeByte(entries)
      out.writeInt(this.missionId)
    })
  }

  // ---- answers for the panels that show the progress of a copy; subclasses add theirs

  sendTime(player: ActivePlayer) {
    if (this.endsAt) player.post(timeReply, { left: this.timeLeft, total: this.seconds })
  }

  sendMonsterCounts(_player: ActivePlayer) {}
  sendWaveProgress(_player: ActivePlayer) {}

  /** Moves all heroes out and removes the instance. */
  close() {
    for (const hero of this.members) hero.comeHome()
    this.cancelEnd()
    this.world.zones.instances.delete(this)
  }

  override leave(hero: Hero) {
    if (!this.members.delete(hero)) return
    super.leave(hero)
    this.camps.delete(hero)
    removeCopyEffects(hero)
    this.departed.emit(hero)
    if (!hero.isDisconnected) this.recordOf(hero).instance = null
    if (!this.shouldStayOpen) this.close()
  }

  override sideOf(hero: Hero) {
    return this.camps.get(hero) ?? 0
  }

  override isFoe(hero: Hero, other: Fighter) {
    if (!(other instanceof Hero)) return super.isFoe(hero, other)
    if (other === hero || other.isDead || !copies.canPvp(this.copyId)) return false
    const camp = this.camps.get(hero)
    const areAllies = camp !== undefined && camp === this.camps.get(other)
    return !areAllies
  }

  /** The role keeps its position outside the copy. */
  protected override savePosition() {}

  /** No loot and no respawn by default. */
  protected override removeCorpse(_monster: Monster) {}
}

/** Revives a dead hero, and removes the buffs and the speed that he got in the copy. */
function removeCopyEffects(hero: Hero) {
  if (hero.isDead) hero.hp = hero.maxHp
  hero.removeBuffs(...hero.buffIds)
  hero.setSpeedFactor(1)
}
