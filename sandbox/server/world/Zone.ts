import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { MapTemplateInfo } from '../../../src/data/templates/MapTemplateList'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { type Codec, i16, i32, type WireRecord } from '../../../src/net/wire'
import type { Role } from '../Role'
import { careerSkills } from '../rows'
import { Signal } from '../Signal'
import { tasksOf } from '../TaskBook'
import type { World } from '../World'
import type { Drop } from './Drop'
import { leaveLoot } from './drops'
import type { Fighter } from './Fighter'
import { Ground } from './Ground'
import type { Hero } from './Hero'
import type { Monster } from './Monster'
import type { Plant } from './Plant'
import { BEAT } from './pace'
import { distance, isInSight, isSameRegion } from './space'

interface Placed {
  readonly pos: Readonly<Point>
}

/** Something with a place on the map that the client reads as a record. */
interface Thing extends Placed {
  readonly record: WireRecord
}

const { soType_monster, soType_player } = CommonStaticType

type Fill = (out: ByteArray) => void

/** A message holds 32 KB, and a player on a long way takes more than one of them. */
const MOST_RECORDS = 20

/** A corpse lies for 60 frames. What it leaves is found when it is gone. */
const CORPSE_TIME = 1000
const RETURN_TIME = 3000
const BOSS_RETURN_TIME = 60000

/** One map with everybody and everything on it. Time stands still there while no player looks. */
export class Zone {
  readonly ground: Ground
  readonly heroes = new Set<Hero>()
  readonly monsters = new Map<number, Monster>()
  readonly drops = new Map<number, Drop>()
  readonly plants = new Map<number, Plant>()
  /** The copy that it belongs to. */
  readonly copyId: number = 0
  /** A hero or a monster lost his life there. */
  readonly fell = new Signal<[Fighter, by: Fighter]>()
  readonly plucked = new Signal<[Hero, Plant]>()
  private stopBeat: (() => void) | null = null

  constructor(
    readonly world: World,
    readonly map: MapTemplateInfo,
    /** Where one comes to who passed no gate. */
    readonly arrival: Readonly<Point>,
  ) {
    this.ground = Ground.of(map.mapDataPath)
  }

  // ---- who is told what

  /** Every player who sees one of them. */
  tell(seen: readonly { pos: Readonly<Point> }[], code: number, fill: Fill, except?: Hero) {
    for (const hero of this.heroes) {
      if (hero !== except && hero.player && seen.some(({ pos }) => isInSight(pos, hero.pos))) {
        hero.player.send(code, fill)
      }
    }
  }

  /** The own figure first, then everybody and everything around it. */
  showAll(hero: Hero) {
    const others = [...this.heroes].filter(other => other !== hero && isInSight(other.pos, hero.pos))
    send(hero, ProtocolCodes.MAP_USER_ADD, i16, [hero, ...others])
    this.showThings(hero, thing => isInSight(thing.pos, hero.pos))
  }

  showMonster(monster: Monster) {
    this.tell([monster], ProtocolCodes.MAP_MONSTER_UPDATE, writeList(i32, [monster]))
  }

  /** To a player whose client has heard it walk and does not know it. */
  introduceMonster(id: number, hero: Hero) {
    const monster = this.monsters.get(id)
    if (!monster || monster.isDead || !isInSight(monster.pos, hero.pos)) return
    send(hero, ProtocolCodes.MAP_MONSTER_UPDATE, i32, [monster])
  }

  /** From the sight of a player. */
  takeMonster(id: number, { player }: Hero) {
    player?.send(ProtocolCodes.MAP_MONSTER_REMOVE, out => out.writeInt(id))
  }

  /** To all who see it, or to the one for whom alone it has changed. */
  showPlant(plant: Plant, only?: Role) {
    for (const hero of this.heroes) {
      const isMeant = !only || hero.role === only
      if (isMeant && isInSight(plant.pos, hero.pos)) this.showPlants(hero, [plant])
    }
  }

  private showPlants(hero: Hero, plants: readonly Plant[]) {
    const seen = plants.map(plant => ({ pos: plant.pos, record: plant.recordFor(hero.role) }))
    send(hero, ProtocolCodes.COLLECT_UPDATE, i16, seen)
  }

  private showThings(hero: Hero, isNews: (thing: Placed) => boolean) {
    const monsters = [...this.monsters.values()].filter(monster => !monster.isDead)
    send(hero, ProtocolCodes.MAP_MONSTER_UPDATE, i32, monsters.filter(isNews))
    send(hero, ProtocolCodes.DROPITEM_ADD, i32, [...this.drops.values()].filter(isNews))
    this.showPlants(hero, [...this.plants.values()].filter(isNews))
  }

  // ---- who comes, goes and moves

  enter(hero: Hero) {
    hero.zone = this
    this.heroes.add(hero)
    this.tell([hero], ProtocolCodes.MAP_USER_ADD, writeList(i16, [hero]), hero)
    if (hero.player) this.stopBeat ??= this.world.clock.every(BEAT, () => this.beat())
  }

  leave(hero: Hero) {
    if (!this.heroes.delete(hero)) return
    this.keepPlace(hero)
    hero.zone = null
    this.tell([hero], ProtocolCodes.MAP_USER_REMOVE, writeIds([hero]))
    if ([...this.heroes].some(other => other.player)) return
    this.stopBeat?.()
    this.stopBeat = null
  }

  /** The next login leads back to it. */
  protected keepPlace({ role, pos }: Hero) {
    role.mapId = this.map.mapId
    role.place = pos
  }

  /** Who comes into sight is shown to each other, who is left behind is taken away. */
  moved(hero: Hero, before: Readonly<Point>) {
    if (isSameRegion(before, hero.pos)) return
    const comes = (thing: Placed) => isInSight(thing.pos, hero.pos) && !isInSight(thing.pos, before)
    const goes = (thing: Placed) => !isInSight(thing.pos, hero.pos) && isInSight(thing.pos, before)
    const others = [...this.heroes].filter(other => other !== hero)
    const [met, left] = [others.filter(comes), others.filter(goes)]
    send(hero, ProtocolCodes.MAP_USER_ADD, i16, met)
    if (left.length > 0) hero.player?.send(ProtocolCodes.MAP_USER_REMOVE, writeIds(left))
    for (const other of met) send(other, ProtocolCodes.MAP_USER_ADD, i16, [hero])
    for (const other of left) other.player?.send(ProtocolCodes.MAP_USER_REMOVE, writeIds([hero]))
    if (!hero.player) return
    // His client may look around too seldom to forget them, and would show them as they were.
    for (const monster of this.monsters.values()) if (goes(monster)) this.takeMonster(monster.id, hero)
    this.showThings(hero, comes)
  }

  /** Whoever would still see it where it left his sight could be bitten by what he sees far away. */
  monsterMoved(monster: Monster, before: Readonly<Point>) {
    if (isSameRegion(before, monster.pos)) return
    for (const hero of this.heroes) {
      const [sees, saw] = [isInSight(monster.pos, hero.pos), isInSight(before, hero.pos)]
      if (sees && !saw) this.introduceMonster(monster.id, hero)
      if (saw && !sees) this.takeMonster(monster.id, hero)
    }
  }

  findNearest<T extends { pos: Readonly<Point> }>(
    things: Iterable<T>,
    place: Readonly<Point>,
    fits: (thing: T) => boolean,
  ) {
    return [...things]
      .filter(fits)
      .sort((one, other) => distance(one.pos, place) - distance(other.pos, place))[0]
  }

  /** Where the dead return to life. */
  refugeOf(_hero: Hero) {
    return this.arrival
  }

  /** Some places give everybody only so many lives. */
  mayRelive(_hero: Hero) {
    return true
  }

  // ---- who fights whom

  /** Between players there is peace, but in some copies. */
  isFoe(_hero: Hero, other: Fighter) {
    return other.kind === soType_monster && !other.isDead && (other as Monster).row.canBeAttack
  }

  /** The side on which he fights, where there are some. */
  sideOf(_hero: Hero) {
    return 0
  }

  /** What he can do there, the plain blow first. */
  skillsOf({ role }: Hero): readonly SkillTemplateInfo[] {
    return careerSkills(role.self.career)
  }

  /** What he does for himself with one of the skills that a copy lends. Answers whether it was that. */
  cast(_hero: Hero, _skill: SkillTemplateInfo) {
    return false
  }

  listFoes(hero: Hero) {
    return [...this.monsters.values(), ...this.heroes].filter(
      other => this.isFoe(hero, other) && !hero.spares(other),
    )
  }

  /** By what a client names. */
  findFighter(kind: number, id: number): Fighter | undefined {
    return kind === soType_player ? [...this.heroes].find(hero => hero.id === id) : this.monsters.get(id)
  }

  // ---- what lives and lies there

  addMonster(monster: Monster) {
    this.monsters.set(monster.id, monster)
  }

  addPlant(plant: Plant) {
    this.plants.set(plant.id, plant)
  }

  addDrop(drop: Drop) {
    this.drops.set(drop.id, drop)
    this.tell([drop], ProtocolCodes.DROPITEM_ADD, writeList(i32, [drop]))
  }

  buryMonster(monster: Monster) {
    this.world.clock.after(CORPSE_TIME, () => this.bury(monster))
  }

  /** Its corpse is gone. */
  protected bury(monster: Monster) {
    leaveLoot(this, monster)
    this.awaitReturn(monster, monster.row.isBoss ? BOSS_RETURN_TIME : RETURN_TIME)
  }

  /** A boss comes back sooner to who was sent to him: somebody else may just have slain him. */
  private awaitReturn(monster: Monster, left: number) {
    this.world.clock.after(RETURN_TIME, () => {
      const isSought = () => [...this.heroes].some(({ role }) => tasksOf(role).isSentTo(monster.row.id))
      if (left <= RETURN_TIME || isSought()) monster.comeBack()
      else this.awaitReturn(monster, left - RETURN_TIME)
    })
  }

  private beat() {
    const { now } = this.world.clock
    for (const hero of this.heroes) hero.beat(now)
    for (const monster of this.monsters.values()) monster.beat(now)
  }
}

/** As the client reads lists: a count, then that many records. */
function writeList(count: Codec<number>, things: readonly Thing[]): Fill {
  return out => {
    count.write(out, things.length)
    for (const { record } of things) record.writeTo(out)
  }
}

function writeIds(heroes: readonly Hero[]): Fill {
  return out => {
    out.writeShort(heroes.length)
    for (const { id } of heroes) out.writeNumber(id)
  }
}

/** A long list goes out in several messages. */
function send({ player }: Hero, code: number, count: Codec<number>, things: readonly Thing[]) {
  for (let i = 0; i < things.length; i += MOST_RECORDS) {
    player?.send(code, writeList(count, things.slice(i, i + MOST_RECORDS)))
  }
}
