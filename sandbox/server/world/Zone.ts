import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { MapTemplateInfo } from '../../../src/data/templates/MapTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { type Codec, i16, i32, type WireRecord } from '../../../src/net/wire'
import type { Gift } from '../Inventory'
import type { Role } from '../Role'
import { careerSkills } from '../rows'
import { Signal } from '../Signal'
import { tasksOf } from '../TaskBook'
import type { World } from '../World'
import { chooseVisibleBots } from './chooseVisibleBots'
import type { Drop } from './Drop'
import { dropLoot, handOverDrops, writeDropId } from './drops'
import type { Fighter } from './Fighter'
import { Ground } from './Ground'
import type { Hero } from './Hero'
import type { Monster } from './Monster'
import type { Plant } from './Plant'
import { distance, isInSight, isSameRegion } from './space'
import { TICK_MS } from './ticks'

const { soType_monster, soType_player } = CommonStaticType

interface Placed {
  readonly pos: Readonly<Point>
}

/** Anything on the map that is sent to clients as a record. */
interface Thing extends Placed {
  readonly record: WireRecord
}

/** Writes the content of a message. */
type Fill = (out: ByteArray) => void

/** Keeps messages below 32 KB: a single player with a long path can take more than 1 KB. */
const MAX_RECORDS_PER_MESSAGE = 20

/** The room that a figure takes up with its name and title, in pixels. */
const FIGURE_ROOM = { width: 165, height: 200 }

/** The client shows a corpse for 60 frames. Loot appears when it is gone. */
const CORPSE_MS = 1000
const RESPAWN_DELAY_MS = 3000
const BOSS_RESPAWN_DELAY_MS = 60_000

/** A map with everything on it. It stands still while no player is there. */
export class Zone {
  readonly ground: Ground
  readonly heroes = new Set<Hero>()
  readonly monsters = new Map<number, Monster>()
  readonly drops = new Map<number, Drop>()
  readonly plants = new Map<number, Plant>()
  /** The bots that each player sees on a shared map. In a copy everybody is seen. */
  private readonly visibleBots = new Map<Hero, ReadonlySet<Hero>>()
  /** The copy that this map belongs to, or 0. */
  readonly copyId: number = 0
  /** Emitted when a hero or a monster has died. */
  readonly died = new Signal<[Fighter, by: Fighter]>()
  readonly gathered = new Signal<[Hero, Plant]>()
  /** Emitted when a player has picked up a drop. */
  readonly looted = new Signal<[Hero, Gift]>()
  private stopTicking: (() => void) | null = null

  constructor(
    readonly world: World,
    readonly map: MapTemplateInfo,
    /** Where players appear unless they come through a gate. */
    readonly arrival: Readonly<Point>,
  ) {
    this.ground = Ground.of(map.mapDataPath)
  }

  /** Returns this place, or one beside it if it is taken. Players ignore bots there, which soon step aside. */
  findPlaceFor(hero: Hero, place: Readonly<Point> = this.arrival): Readonly<Point> {
    const { bots } = this.world
    const players = this.world.activePlayers().map(player => player.hero)
    // Players whose clients are still loading the map have their places, too.
    const others = [...players, ...(hero.player ? [] : bots)].filter(
      other => other !== hero && other.assignedZone === this,
    )
    const isFree = (spot: Readonly<Point>) =>
      this.ground.isOpen(spot) && others.every(({ pos }) => distance(pos, spot) > FIGURE_ROOM.width / 2)
    return this.listPlacesBeside(place).find(isFree) ?? place
  }

  /** Places for players who arrive together: this one first, and then others around it. */
  protected listPlacesBeside(place: Readonly<Point>): readonly Readonly<Point>[] {
    const { width, height } = FIGURE_ROOM
    // The first spot is on the side of the arrival point, so that nobody stands in the gate through which he came.
    const side = place.x > this.arrival.x ? -1 : 1
    return [0, 1, -1, 2, -2].flatMap(row =>
      [0, 1, -1, 2, -2].map(column => ({
        x: place.x + side * column * width,
        y: place.y + row * height,
      })),
    )
  }

  // ---- messages

  /** Sends a message to every player who sees at least one of these things. */
  broadcast(things: readonly Placed[], code: number, fill: Fill, except?: Hero) {
    for (const hero of this.heroes) {
      if (hero === except || !hero.player) continue
      if (things.some(({ pos }) => isInSight(pos, hero.pos))) hero.player.send(code, fill)
    }
  }

  /** Sends the hero himself and everything around him to his client. His own record has to come first. */
  sendSurroundings(hero: Hero) {
    const others = this.listHeroesAround(hero).filter(other => this.isAlwaysShown(other))
    send(hero, ProtocolCodes.MAP_USER_ADD, i16, [hero, ...others])
    this.sendObjectsAround(hero)
  }

  private listHeroesAround(hero: Hero) {
    return [...this.heroes].filter(other => other !== hero && isInSight(other.pos, hero.pos))
  }

  /** On shared maps players see only some of the bots: `updateVisibleBots`. */
  private isAlwaysShown({ player }: Hero) {
    return player !== undefined || this.copyId > 0
  }

  private updateVisibleBots(viewer: Hero) {
    if (!viewer.player || this.copyId > 0) return
    const before = this.visibleBots.get(viewer) ?? new Set()
    const bots = new Set(chooseVisibleBots(viewer, this.listHeroesAround(viewer), before))
    this.visibleBots.set(viewer, bots)
    const hidden = [...before].filter(bot => !bots.has(bot))
    if (hidden.length > 0) viewer.player.send(ProtocolCodes.MAP_USER_REMOVE, writeIds(hidden))
    const added = [...bots].filter(bot => !before.has(bot))
    send(viewer, ProtocolCodes.MAP_USER_ADD, i16, added)
  }

  /** Sends everything around the hero but other heroes. */
  sendObjectsAround(hero: Hero) {
    this.sendObjects(hero, thing => isInSight(thing.pos, hero.pos))
  }

  showMonster(monster: Monster) {
    this.broadcast([monster], ProtocolCodes.MAP_MONSTER_UPDATE, writeList(i32, [monster]))
  }

  /** Sends a monster to a client that has received its movement but does not know it. */
  sendMonster(id: number, hero: Hero) {
    const monster = this.monsters.get(id)
    if (!monster || monster.isDead || !isInSight(monster.pos, hero.pos)) return
    send(hero, ProtocolCodes.MAP_MONSTER_UPDATE, i32, [monster])
  }

  /** Removes a monster from the player's client. */
  hideMonster(id: number, { player }: Hero) {
    player?.send(ProtocolCodes.MAP_MONSTER_REMOVE, out => out.writeInt(id))
  }

  /** Removes a drop from the player's client. */
  private hideDrop(id: number, { player }: Hero) {
    player?.send(ProtocolCodes.DROPITEM_REMOVE, writeDropId(id))
  }

  /** Sends a plant to everybody who sees it, or only to the player for whom it has changed. */
  showPlant(plant: Plant, onlyTo?: Role) {
    for (const hero of this.heroes) {
      const isReceiver = !onlyTo || hero.role === onlyTo
      if (isReceiver && isInSight(plant.pos, hero.pos)) this.sendPlants(hero, [plant])
    }
  }

  private sendPlants(hero: Hero, plants: readonly Plant[]) {
    const things = plants.map(plant => ({ pos: plant.pos, record: plant.recordFor(hero.role) }))
    send(hero, ProtocolCodes.COLLECT_UPDATE, i16, things)
  }

  /** Sends the monsters, drops and plants that the client needs. */
  private sendObjects(hero: Hero, isWanted: (thing: Placed) => boolean) {
    const monsters = [...this.monsters.values()].filter(monster => !monster.isDead)
    send(hero, ProtocolCodes.MAP_MONSTER_UPDATE, i32, monsters.filter(isWanted))
    send(hero, ProtocolCodes.DROPITEM_ADD, i32, [...this.drops.values()].filter(isWanted))
    this.sendPlants(hero, [...this.plants.values()].filter(isWanted))
  }

  // ---- heroes who enter, leave and move

  enter(hero: Hero) {
    hero.zone = this
    this.heroes.add(hero)
    if (this.isAlwaysShown(hero)) {
      this.broadcast([hero], ProtocolCodes.MAP_USER_ADD, writeList(i16, [hero]), hero)
    }
    if (hero.player) this.stopTicking ??= this.world.clock.every(TICK_MS, () => this.tick())
  }

  leave(hero: Hero) {
    if (!this.heroes.delete(hero)) return
    handOverDrops(this, hero)
    this.savePosition(hero)
    hero.zone = null
    if (this.isAlwaysShown(hero)) {
      this.broadcast([hero], ProtocolCodes.MAP_USER_REMOVE, writeIds([hero]))
    }
    this.visibleBots.delete(hero)
    const hasPlayers = [...this.heroes].some(({ player }) => player)
    if (hasPlayers) return
    this.stopTicking?.()
    this.stopTicking = null
  }

  /** Saves the position for the next login. */
  protected savePosition({ role, pos }: Hero) {
    role.mapId = this.map.mapId
    role.pos = pos
  }

  /**
   * Heroes who come into sight of each other are sent to both clients, and removed from both when they are out of
   * sight.
   */
  heroMoved(hero: Hero, before: Readonly<Point>) {
    if (isSameRegion(before, hero.pos)) return
    const appears = ({ pos }: Placed) => isInSight(pos, hero.pos) && !isInSight(pos, before)
    const disappears = ({ pos }: Placed) => !isInSight(pos, hero.pos) && isInSight(pos, before)
    if (this.isAlwaysShown(hero)) {
      const others = [...this.heroes].filter(other => other !== hero && this.isAlwaysShown(other))
      this.showHeroesToEachOther(hero, others.filter(appears))
      this.hideHeroesFromEachOther(hero, others.filter(disappears))
    }
    if (!hero.player) return
    // The client removes distant monsters and drops itself, but only now and then. It would show outdated ones if the
    // hero came back soon.
    for (const monster of this.monsters.values()) if (disappears(monster)) this.hideMonster(monster.id, hero)
    for (const drop of this.drops.values()) if (disappears(drop)) this.hideDrop(drop.id, hero)
    this.sendObjects(hero, appears)
  }

  private showHeroesToEachOther(hero: Hero, others: readonly Hero[]) {
    send(hero, ProtocolCodes.MAP_USER_ADD, i16, others)
    for (const other of others) send(other, ProtocolCodes.MAP_USER_ADD, i16, [hero])
  }

  private hideHeroesFromEachOther(hero: Hero, others: readonly Hero[]) {
    if (others.length === 0) return
    hero.player?.send(ProtocolCodes.MAP_USER_REMOVE, writeIds(others))
    for (const other of others) other.player?.send(ProtocolCodes.MAP_USER_REMOVE, writeIds([hero]))
  }

  /**
   * Shows the monster to clients when it comes into sight, and removes it when it leaves. A client that kept it would
   * show it attacking from far away. A client in motion is ahead of its hero, and may have removed a monster that is
   * still in sight here: such a monster is sent again when it comes closer.
   */
  monsterMoved(monster: Monster, before: Readonly<Point>) {
    if (isSameRegion(before, monster.pos)) return
    for (const hero of this.heroes) {
      if (isInSight(monster.pos, hero.pos)) this.sendMonster(monster.id, hero)
      else if (isInSight(before, hero.pos)) this.hideMonster(monster.id, hero)
    }
  }

  /** Where a hero appears after a free revival. */
  respawnPointOf(hero: Hero) {
    return this.findPlaceFor(hero)
  }

  /** Whether the result of a copy is decided: nobody may return, and nobody pays for a revival any more. */
  get isOver() {
    return false
  }

  /** Some copies limit the number of revivals. */
  mayRevive(_hero: Hero) {
    return true
  }

  // ---- combat

  /** Players can attack each other only in some copies. */
  isFoe(_hero: Hero, other: Fighter) {
    return other.kind === soType_monster && !other.isDead && (other as Monster).row.canBeAttack
  }

  /** The number of the hero's side in fights between teams, or 0. */
  sideOf(_hero: Hero) {
    return 0
  }

  /** The skills that the hero can use here, the plain attack first. */
  skillsOf({ role }: Hero): readonly SkillTemplateInfo[] {
    return careerSkills(role.self.career)
  }

  /** Some copies lend skills that need no target. Uses the skill and returns true if it is one of them. */
  tryLentSkill(_hero: Hero, _skill: SkillTemplateInfo) {
    return false
  }

  listFoes(hero: Hero) {
    return [...this.monsters.values(), ...this.heroes].filter(
      other => this.isFoe(hero, other) && !hero.leavesToPlayers(other),
    )
  }

  /** Finds a target by the kind and id in a client's message. */
  findFighter(kind: number, id: number): Fighter | undefined {
    return kind === soType_player ? [...this.heroes].find(hero => hero.id === id) : this.monsters.get(id)
  }

  // ---- monsters, plants and drops

  addMonster(monster: Monster) {
    this.monsters.set(monster.id, monster)
  }

  addPlant(plant: Plant) {
    this.plants.set(plant.id, plant)
  }

  addDrop(drop: Drop) {
    this.drops.set(drop.id, drop)
    this.broadcast([drop], ProtocolCodes.DROPITEM_ADD, writeList(i32, [drop]))
  }

  scheduleCorpseRemoval(monster: Monster) {
    this.world.clock.after(CORPSE_MS, () => this.removeCorpse(monster))
  }

  /** Drops the loot and schedules the respawn. */
  protected removeCorpse(monster: Monster) {
    dropLoot(this, monster)
    this.scheduleRespawn(monster, monster.row.isBoss ? BOSS_RESPAWN_DELAY_MS : RESPAWN_DELAY_MS)
  }

  /** A boss respawns early if a hero on the map has a task to kill it: this is checked every few seconds. */
  private scheduleRespawn(monster: Monster, delay: number) {
    this.world.clock.after(RESPAWN_DELAY_MS, () => {
      if (delay <= RESPAWN_DELAY_MS || this.isNeededForTask(monster)) monster.respawn()
      else this.scheduleRespawn(monster, delay - RESPAWN_DELAY_MS)
    })
  }

  private isNeededForTask({ row }: Monster) {
    return [...this.heroes].some(({ role }) => tasksOf(role).needsKillOf(row.id))
  }

  private tick() {
    const { now } = this.world.clock
    for (const hero of this.heroes) hero.tick(now)
    for (const monster of this.monsters.values()) monster.tick(now)
    for (const hero of this.heroes) this.updateVisibleBots(hero)
  }
}

/** Lists begin with the number of their records. Its type differs from message to message. */
function writeList(countType: Codec<number>, things: readonly Thing[]): Fill {
  return out => {
    countType.write(out, things.length)
    for (const { record } of things) record.writeTo(out)
  }
}

function writeIds(heroes: readonly Hero[]): Fill {
  return out => {
    out.writeShort(heroes.length)
    for (const { id } of heroes) out.writeNumber(id)
  }
}

/** Long lists are split into several messages. */
function send({ player }: Hero, code: number, countType: Codec<number>, things: readonly Thing[]) {
  for (let i = 0; i < things.length; i += MAX_RECORDS_PER_MESSAGE) {
    player?.send(code, writeList(countType, things.slice(i, i + MAX_RECORDS_PER_MESSAGE)))
  }
}
