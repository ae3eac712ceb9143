import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { MonsterMoveRecord, MonsterRecord } from '../../../src/scene/messages/sceneRecords'
import { strikes } from '../../content/ids'
import type { Role } from '../Role'
import { findSkillRow } from '../rows'
import { strike } from './blows'
import { Fighter } from './Fighter'
import { Hero } from './Hero'
import { type Strength, strengthOf, woundOf } from './measure'
import { BEAT, speedByte } from './pace'
import { distance, isInSight } from './space'
import type { Zone } from './Zone'

const STROLL_SPEED = 1
const CHASE_SPEED = 2.6
/** How far it strolls from its home, and how far it follows an enemy. */
const STROLL = 110
const LEASH = 750
/** On the maps that all share the tame ones of the first levels let everybody pass. */
const FIRST_WILD_LEVEL = 10
const SIGHT = 230
/** An enemy who steps aside so far is followed anew. */
const SIDESTEP = 60

const BOSS_ATTACK = 2.2
/** As long as its blow is seen, in milliseconds: who follows meanwhile would glide along in its pose. */
const BLOW = (AnimaTypeTable.monsterAttack.unreplaceTime * 1000) / 60

/** In milliseconds: as long as who pays nothing for his next life waits for it. */
const PATIENCE = 10_000

/** Stands and strolls around its home, follows whoever comes too near or strikes it, and comes back after its death. */
export class Monster extends Fighter {
  readonly kind = CommonStaticType.soType_monster
  readonly id: number
  readonly level: number
  maxHp: number
  hp: number
  readonly attack: number
  readonly defence = 0
  /** When it came back last, in milliseconds. */
  backSince = 0
  /** Until then it leaves alone who stands and has not struck it. */
  peaceUntil = 0
  /** Whoever is left alone is whole again. */
  protected readonly recovers: boolean = true
  private readonly factor: number
  private enemy: Fighter | null = null
  /** How much each took of its life. Who comes back is the same role with another figure. */
  private readonly wounds = new Map<Role | Fighter, { by: Fighter; damage: number }>()
  private readonly skill: NonNullable<ReturnType<typeof findSkillRow>>
  private nextStrike = 0
  private nextStroll = 0
  private woundedUntil = 0

  /** Since everybody was told where it stands. */
  private hasMoved = false

  /** As strong as its row says, or as it was measured against those who meet it. */
  constructor(
    readonly zone: Zone,
    readonly row: MonsterTemplateInfo,
    readonly home: Readonly<Point>,
    { level, hp, attack, factor }: Strength = strengthOf(row),
  ) {
    super()
    this.id = zone.world.zones.nextId()
    this.level = level
    this.maxHp = this.hp = hp
    const more = row.isBoss ? BOSS_ATTACK : 1
    this.attack = attack * more
    this.factor = factor * more
    this.skill = findSkillRow(row.isBoss ? strikes.bossSmash : strikes.claw)!
    this.pos = { ...home }
  }

  get speed() {
    return this.enemy ? CHASE_SPEED : STROLL_SPEED
  }

  /** As hard as befits a player who came with a stronger one. */
  override attackOn(enemy: Fighter) {
    return enemy.isPlayed ? Math.min(this.attack, this.factor * woundOf(enemy)) : this.attack
  }

  get record() {
    return filled(MonsterRecord, {
      id: this.id,
      templateId: this.row.id,
      x: Math.round(this.pos.x),
      y: Math.round(this.pos.y),
      maxHp: this.maxHp,
      hp: this.hp,
      speed: speedByte(this.speed),
      serverState: this.stateWord,
      path: this.path.slice(this.reached + 1),
      buffStates: this.stateIds,
    })
  }

  /** Who took most of its life. */
  get slayer() {
    return this.listWounds().sort((one, other) => other.damage - one.damage)[0]?.by
  }

  /** How much each hero took of its life, the most first. */
  get ranking() {
    return this.listWounds()
      .flatMap(({ by, damage }) => (by instanceof Hero && damage > 0 ? [{ hero: by, damage }] : []))
      .sort((one, other) => other.damage - one.damage)
  }

  /** All heroes who took some of its life. */
  get strikers() {
    return this.listWounds().flatMap(({ by }) => (by instanceof Hero ? by : []))
  }

  override beat(now: number) {
    super.beat(now)
    const isStriking = now < this.nextStrike - this.skill.cd + BLOW
    if (this.isDead || this.isDazed || isStriking) return
    this.walkOn(BEAT / 1000)
    this.chooseEnemy(now)
    if (this.enemy) this.fight(this.enemy, now)
    else if (!this.isWalking) this.rest(now)
  }

  /** Turns against who struck it, unless it has somebody to fight already. Who has fallen only makes it bleed. */
  override hurt(damage: number, by: Fighter) {
    if (!this.enemy && !by.isDead) {
      this.enemy = by
      // Faster than those who see it were told, it would go on to where it was going.
      if (this.isWalking) this.standBefore(by)
    }
    const striker = by instanceof Hero ? by.role : by
    const before = this.wounds.get(striker)?.damage ?? 0
    this.wounds.set(striker, { by, damage: before + Math.min(damage, this.hp) })
    return super.hurt(damage, by)
  }

  /** Who buys his life back where he fell goes on with what he had done. */
  waitFor(fallen: Fighter) {
    if (fallen instanceof Hero && fallen.player && this.wounds.has(fallen.role))
      this.woundedUntil = this.zone.world.clock.now + PATIENCE
  }

  comeBack() {
    this.hp = this.maxHp
    this.backSince = this.zone.world.clock.now
    this.pos = { ...this.home }
    this.wounds.clear()
    this.zone.showMonster(this)
  }

  /** In the place of one who had lost some of his life: as much is gone, and the players who took it keep their parts. */
  takeOver(former: Monster) {
    const shareOf = (life: number) => Math.ceil((life / former.maxHp) * this.maxHp)
    this.hp = shareOf(former.hp)
    for (const [striker, { by, damage }] of former.wounds)
      if (by.isPlayed) this.wounds.set(striker, { by, damage: shareOf(damage) })
  }

  protected override moveTo(pos: Readonly<Point>) {
    const before = this.pos
    super.moveTo(pos)
    this.hasMoved = true
    this.zone.monsterMoved(this, before)
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.enemy = null
    const { world } = this.zone
    for (const { player } of this.strikers) if (player) world.done.tell(player, 'kill', this.row.id, 1)
    this.zone.buryMonster(this)
  }

  /** Each by the figure that its role has now: the one that struck may have lost its line. */
  private listWounds() {
    const { world } = this.zone
    return [...this.wounds.values()].map(({ by, damage }) => ({
      by: (by instanceof Hero && world.findHero(by.id)) || by,
      damage,
    }))
  }

  /** Whoever enters a copy has come to fight. */
  private get isWild() {
    return this.zone.copyId > 0 || this.row.level >= FIRST_WILD_LEVEL
  }

  /** Who strolls or goes home looks at nobody. */
  private chooseEnemy(now: number) {
    if (this.enemy) {
      if (this.enemy.isDead) this.waitFor(this.enemy)
      if (!this.canFollow(this.enemy)) this.giveUp()
    } else if (!this.isWalking && this.isWild) {
      this.enemy =
        this.zone.findNearest(
          this.zone.heroes,
          this.pos,
          hero =>
            (now >= this.peaceUntil || isOnHisWay(hero)) &&
            distance(hero.pos, this.pos) < SIGHT &&
            this.canFollow(hero),
        ) ?? null
    }
  }

  private canFollow(hero: Fighter) {
    if (hero.zone !== this.zone || hero.isDead || this.zone.map.isInSafeArea(hero.pos)) return false
    return distance(hero.pos, this.home) < LEASH && isInSight(hero.pos, this.pos)
  }

  private giveUp() {
    this.enemy = null
    this.walkTo(this.home)
  }

  private fight(enemy: Fighter, now: number) {
    if (distance(this.pos, enemy.pos) > this.skill.distance) return this.chase(enemy)
    // Nobody could strike back at it in the corner of a rock.
    const { ground } = this.zone
    if (!ground.isOpen(this.pos)) {
      if (!this.isWalking) this.walkTo(ground.nearestOpen(this.pos))
      return
    }
    if (now < this.nextStrike) return
    this.nextStrike = now + this.skill.cd
    this.standBefore(enemy)
    strike({ attacker: this, row: this.skill, level: 1, target: enemy, aim: enemy.pos, victims: [enemy] })
  }

  /** Each comes from its own side, so that they do not stand in one another. */
  private chase({ pos }: Fighter) {
    const goal = this.path.at(-1)
    const reach = this.skill.distance * 0.7
    if (goal && distance(goal, pos) < reach + SIDESTEP) return
    const side = Math.atan2(this.pos.y - pos.y, this.pos.x - pos.x) + ((this.id % 3) - 1) * 0.6
    this.walkTo({ x: pos.x + Math.cos(side) * reach, y: pos.y + Math.sin(side) * reach })
  }

  private rest(now: number) {
    if (this.recovers && this.hp < this.maxHp && now >= this.woundedUntil) {
      this.hp = this.maxHp
      this.wounds.clear()
      this.tellLife()
    }
    // Who waits for the fallen one goes nowhere meanwhile, so as to be whole in time.
    if (now < Math.max(this.nextStroll, this.woundedUntil)) return
    const { chance } = this.zone.world
    // The first stroll comes after a while, too: not all at once.
    if (this.nextStroll > 0) {
      const [angle, way] = [chance() * 2 * Math.PI, chance() * STROLL]
      this.walkTo({ x: this.home.x + Math.cos(angle) * way, y: this.home.y + Math.sin(angle) * way })
    }
    this.nextStroll = now + 3000 + chance() * 9000
  }

  /**
   * There its way ends, and whoever sees it elsewhere lets it come there, in the last pixel towards its enemy: it faces
   * him, and a way of no length would count as none.
   */
  private standBefore({ pos }: Fighter) {
    if (!this.hasMoved && !this.isWalking) return
    this.hasMoved = false
    this.path = []
    const [x, y] = [Math.floor(this.pos.x), Math.floor(this.pos.y)]
    this.tellWay({ x: x + (pos.x < x ? 1 : -1), y: y + (pos.y < y ? 1 : -1) }, [{ x, y }])
  }

  private walkTo(place: Readonly<Point>) {
    this.path = this.zone.ground.findWay(this.pos, place)
    this.reached = 0
    this.tellWay({ x: Math.round(this.pos.x), y: Math.round(this.pos.y) }, this.path.slice(1))
  }

  private tellWay(from: Readonly<Point>, path: Readonly<Point>[]) {
    const move = filled(MonsterMoveRecord, { from, speed: speedByte(this.speed), path })
    this.tell(ProtocolCodes.MAP_MONSTER_MOVE, out => {
      out.writeInt(this.id)
      move.writeTo(out)
    })
  }
}

/** A player's way is kept when he has come to its end. */
const isOnHisWay = ({ path, reached }: Hero) => reached < path.length - 1
