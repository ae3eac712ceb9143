import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { timeReply } from '../../../src/features/copy/copyMessages'
import { copies } from '../../content/copies'
import { maps } from '../../content/ids'
import { cavePlaces } from '../../content/places'
import type { Playing } from '../Player'
import { beginRecord, findRecord, type RunRecord } from '../RunRecord'
import { Signal } from '../Signal'
import type { World } from '../World'
import { bring, leaveFor } from './bring'
import type { Fighter } from './Fighter'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { Zone } from './Zone'
import { findMapRow } from './Zones'

export interface PlaceOptions {
  /** The client's rules of this copy hold there. */
  copyId: number
  /** 0 when the client shows none. */
  missionId?: number
  /** The cave, unless it says so. */
  mapId?: number
  arrival?: Readonly<Point>
  /** After so many seconds everybody is led out. */
  seconds?: number
}

/**
 * A map for those who entered a copy, one or many. It ends with the last player. Nobody stays there for good: who logs
 * out in it finds himself outside.
 */
export class Place extends Zone {
  override readonly copyId: number
  readonly missionId: number
  /** In seconds, by `now`; 0 when nobody is in a hurry. */
  readonly endsAt: number
  private readonly seconds: number
  /** Told between the entry and the map: what its panels must know by then. */
  readonly admitted = new Signal<[Playing]>()
  /** He left, was led out or has logged out. */
  readonly gone = new Signal<[Hero]>()
  /** Where players fight each other, friends have the same one. Who has none is everybody's foe. */
  readonly camps = new Map<Hero, number>()
  /** Also those whose client still reads the map. */
  private readonly members = new Set<Hero>()
  private readonly cancelEnd: () => void

  constructor(world: World, options: PlaceOptions) {
    const {
      copyId,
      missionId = 0,
      mapId = maps.cave.id,
      arrival = cavePlaces.entrance,
      seconds = 0,
    } = options
    super(world, findMapRow(mapId)!, arrival)
    this.copyId = copyId
    this.missionId = missionId
    this.seconds = seconds
    this.endsAt = seconds && this.now + seconds
    this.cancelEnd = seconds
      ? world.clock.after(seconds * 1000, () => this.close(), this.endsWithHour)
      : () => {}
    world.zones.places.add(this)
  }

  /** Players and wayfarers, also those on their way in. */
  get company(): readonly Hero[] {
    return [...this.members]
  }

  /** Those of them whom somebody plays. */
  protected get players() {
    return this.company.flatMap(({ player }) => player ?? [])
  }

  /** As long as a player is in it, unless it waits for others. */
  protected get isNeeded() {
    return this.players.length > 0
  }

  /** All is won or lost: nobody comes back to it. */
  get isOver() {
    return false
  }

  /** In seconds. */
  protected get timeLeft() {
    return Math.max(0, this.endsAt - this.now)
  }

  /** Elsewhere nobody loses the time that is skipped. */
  protected get endsWithHour() {
    return false
  }

  private get now() {
    const { clock } = this.world
    return this.endsWithHour ? clock.seconds : clock.played
  }

  /** What he does in this run. */
  recordOf(hero: Hero) {
    return findRecord(hero.role, this.copyId) ?? this.enrol(hero)
  }

  /** Each entry is a run of its own. */
  protected enrol({ role }: Hero): RunRecord {
    return beginRecord(role, this.copyId)
  }

  /** The number of entries is what the client adds to its own count. */
  admit(hero: Hero, { entries = 0, at = this.arrival } = {}) {
    const isInside = hero.ownZone?.copyId === this.copyId
    leaveFor(hero, this)
    this.members.add(hero)
    const record = isInside ? this.recordOf(hero) : this.enrol(hero)
    record.place = this
    const { player } = hero
    if (player) {
      // From one map of a copy to the next he stays in it.
      if (!isInside)
        player.send(ProtocolCodes.COPY_ENTER, out => {
          out.writeInt(this.copyId)
          out.writeByte(entries)
          out.writeInt(this.missionId)
        })
      this.admitted.tell(player)
    }
    bring(hero, this, at)
  }

  // ---- what the panels that follow a copy ask for; those who count more tell more

  tellTime(player: Playing) {
    if (this.endsAt) player.post(timeReply, { left: this.timeLeft, total: this.seconds })
  }

  tellMonsters(_player: Playing) {}
  tellWaves(_player: Playing) {}

  /** Everybody is led out. */
  close() {
    for (const hero of this.members) hero.comeHome()
    this.cancelEnd()
    this.world.zones.places.delete(this)
  }

  override leave(hero: Hero) {
    if (!this.members.delete(hero)) return
    super.leave(hero)
    this.camps.delete(hero)
    // Whoever fell there wakes up outside, and what befell him stays behind.
    if (hero.isDead) hero.hp = hero.maxHp
    hero.recover(...hero.stateIds)
    hero.hurry(1)
    this.gone.tell(hero)
    if (!hero.hasLostLine) this.recordOf(hero).place = null
    if (!this.isNeeded) this.close()
  }

  override sideOf(hero: Hero) {
    return this.camps.get(hero) ?? 0
  }

  override isFoe(hero: Hero, other: Fighter) {
    if (!(other instanceof Hero)) return super.isFoe(hero, other)
    if (other === hero || other.isDead || !copies.canPvp(this.copyId)) return false
    const camp = this.camps.get(hero)
    return camp === undefined || camp !== this.camps.get(other)
  }

  /** Where he was before is where he comes back to. */
  protected override keepPlace() {}

  /** Neither loot nor a second life, unless a copy has its own. */
  protected override bury(_monster: Monster) {}
}
