import { beforeEach, expect, test } from 'vitest'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AttackRecord } from '../../../src/scene/messages/sceneRecords'
import { NOON } from '../../../tests/support/noon'
import { copies } from '../../content/copies'
import { buffStates, monsters, skills } from '../../content/ids'
import { Clock } from '../Clock'
import { Guest } from '../Guest'
import type { Role } from '../Role'
import { findMonsterRow, findSkillRow } from '../rows'
import { starsOf } from '../stars'
import { COMPANIONS, TRAITS, updateStrength } from '../strength'
import { addVeterans } from '../veterans'
import { World } from '../World'
import { strike } from './blows'
import { bring } from './bring'
import type { Fighter } from './Fighter'
import { attack, isReady } from './fighting'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { measure } from './measure'
import { Place } from './Place'
import type { Wayfarer } from './Wayfarer'

const { attackResult_miss: MISS, attackResult_powerHit: CRITICAL } = CommonStaticType

let clock: Clock
let world: World

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
})

/** As many stars as asked for on all that goes with him. */
function makeRole(level: number, stars = 0) {
  const role = world.addRole('', 301, `侠客${world.nextId()}`, 1, level)
  if (stars > 0) for (const [type] of COMPANIONS) starsOf(role).set(type, stars)
  updateStrength(role)
  return role
}

/** Where everybody fights everybody. */
function gather(...roles: Role[]) {
  const place = new Place(world, { copyId: copies.LUANDOU2_COPYID })
  return roles.map(role => {
    const guest = new Guest(world, role)
    place.admit(guest.player.hero)
    guest.arrive()
    return guest
  })
}

/** What the player reads of so many plain blows, each against somebody who is whole. */
function strikeOften(guest: Guest, attacker: Fighter, victim: Fighter, blows = 400) {
  const row = findSkillRow(skills.slash.id)!
  guest.hear(ProtocolCodes.TARGET_ATTACK)
  for (let i = 0; i < blows; i++) {
    victim.hp = victim.maxHp
    strike({ attacker, row, level: 1, target: victim, aim: victim.pos, victims: [victim] })
  }
  const hits = guest
    .hear(ProtocolCodes.TARGET_ATTACK)
    .flatMap(payload => new AttackRecord().readFrom(payload).victims[0]!.hits)
  const count = (kind: number) => hits.filter(({ result }) => result === kind).length
  return {
    missed: count(MISS),
    critical: count(CRITICAL),
    damage: hits.reduce((sum, { hp }) => sum + victim.maxHp - hp, 0),
  }
}

interface Scene {
  guest: Guest
  hero: Hero
  rival: Hero
  ghost: Monster
}

/** What somebody has of each thing on his sheet: the more the better. */
const uses: Readonly<Record<number, (scene: Scene) => number>> = {
  [PropertyType.MING_ZHONG]: ({ guest, hero, rival }) => -strikeOften(guest, hero, rival).missed,
  [PropertyType.SHAN_BI]: ({ guest, hero, ghost }) => strikeOften(guest, ghost, hero).missed,
  [PropertyType.BAO_JI]: ({ guest, hero, ghost }) => strikeOften(guest, hero, ghost).critical,
  [PropertyType.JIAN_REN]: ({ guest, hero, rival }) => -strikeOften(guest, rival, hero).critical,
  [PropertyType.PVP_HURT]: ({ guest, hero, rival }) => strikeOften(guest, hero, rival).damage,
  [PropertyType.PVE_HURT]: ({ guest, hero, ghost }) => strikeOften(guest, hero, ghost).damage,
  [PropertyType.HURT_PER2]: ({ guest, hero, ghost }) => -strikeOften(guest, ghost, hero).damage,
  [PropertyType.EXP_PER]: ({ hero }) => hero.learnFrom(1000),
  [PropertyType.MOVE_ADD]: ({ hero }) => hero.speed,
  [PropertyType.HP_HUIFU]({ hero, rival, ghost }) {
    for (const other of [rival, ghost]) other.hurt(other.hp, hero)
    clock.advanceTo(clock.time + 10_000)
    hero.hp = 1
    clock.advanceTo(clock.time + 2000)
    return hero.hp
  },
}

test.each(TRAITS)('a player notices how much he has of the property %i', trait => {
  const [plain, more] = [0, 3000].map(value => {
    clock = new Clock(NOON)
    world = new World(clock)
    const own = makeRole(50)
    world.strengths.push(role => (role === own ? [new PropertyValue(trait, value)] : []))
    updateStrength(own)
    const [guest, { player }] = gather(own, makeRole(50)) as [Guest, Guest]
    const { hero } = guest.player
    const row = findMonsterRow(monsters.caveGhost.id)!
    const ghost = new Monster(hero.zone!, row, hero.pos, measure(row, [hero]))
    hero.zone!.addMonster(ghost)
    return uses[trait]!({ guest, hero, rival: player.hero, ghost })
  })
  expect(more).toBeGreaterThan(plain!)
})

test('equals of any strength fell one another within a minute, and not at once', () => {
  const times = [
    [1, 0],
    [45, 1],
    [60, 15],
    [80, 30],
  ].map(([level, stars]) => {
    const [one, other] = gather(makeRole(level!, stars), makeRole(level!, stars)).map(
      ({ player }) => player.hero,
    ) as [Hero, Hero]
    const begin = clock.now
    while (!one.isDead && !other.isDead) {
      for (const [hero, foe] of [
        [one, other],
        [other, one],
      ] as const) {
        const skill = hero.zone!.skillsOf(hero).findLast(row => isReady(hero, row))
        if (skill) attack(hero, hero.zone!, skill, foe, foe.pos)
      }
      clock.advanceTo(clock.time + 100)
    }
    return (clock.now - begin) / 1000
  })
  expect(Math.min(...times)).toBeGreaterThan(8)
  expect(Math.max(...times)).toBeLessThan(60)
})

test('no blow of the strongest fells a newcomer', () => {
  const { crane } = addVeterans(world)
  const [guest, { player }] = gather(crane, makeRole(1)) as [Guest, Guest]
  const { hero } = guest.player
  const victim = player.hero
  for (const row of hero.zone!.skillsOf(hero)) {
    for (let i = 0; i < 100; i++) {
      victim.hp = victim.maxHp
      strike({ attacker: hero, row, level: 1, target: victim, aim: victim.pos, victims: [victim] })
      expect(victim.isDead).toBe(false)
    }
  }
})

test('who fights beside somebody stronger is struck as hard as alone', () => {
  const { crane } = addVeterans(world)
  const [strong, weak] = gather(crane, makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const row = findMonsterRow(monsters.foxQueen.id)!
  const makeBoss = (...heroes: Hero[]) => new Monster(strong.zone!, row, strong.pos, measure(row, heroes))
  const [alone, together] = [makeBoss(weak), makeBoss(strong, weak)]
  expect(together.attackOn(weak) / alone.attackOn(weak)).toBeCloseTo(1)
  expect(together.attackOn(strong)).toBeGreaterThan(5 * alone.attackOn(weak))

  const [wayfarer] = world.wayfarers
  wayfarer!.matchWith(strong, 0.5)
  expect(wayfarer!.attackOn(weak)).toBe(0.5 * weak.attack)
  expect(wayfarer!.attackOn(strong)).toBeCloseTo(0.5 * strong.attack, -1)
})

test('who comes to wayfarers after somebody stronger strikes them, and is struck, as he would be alone', () => {
  const { crane } = addVeterans(world)
  const [strong, weak] = gather(crane, makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const [wayfarer] = world.wayfarers as [Wayfarer]
  bring(wayfarer, weak.zone!, weak.pos)
  const row = findSkillRow(skills.slash.id)!
  /** How much of the other one's life he takes with so many blows. */
  const strikeOften = (attacker: Hero, victim: Hero) => {
    let share = 0
    for (let i = 0; i < 2000; i++) {
      victim.hp = victim.maxHp
      strike({ attacker, row, level: 1, target: victim, aim: victim.pos, victims: [victim] })
      share += 1 - victim.hp / victim.maxHp
    }
    return share
  }
  const [together, alone] = [strong, weak].map(first => {
    wayfarer.matchWith(first)
    return [strikeOften(weak, wayfarer), strikeOften(wayfarer, weak)]
  }) as [number[], number[]]
  for (const [i, share] of together.entries()) expect(share / alone[i]!).toBeCloseTo(1, 1)
})

test('a boss who bleeds loses less than by a blow', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const { hero } = player
  const row = findMonsterRow(monsters.foxQueen.id)!
  const boss = new Monster(hero.zone!, row, hero.pos, { ...measure(row, [hero]), hp: 1_000_000 })
  hero.zone!.addMonster(boss)
  boss.joinFight(clock.now)
  boss.suffer(buffStates.bleeding, 2, clock.now, hero)
  clock.advanceTo(clock.time + 1500)
  const lost = boss.maxHp - boss.hp
  expect(lost).toBeGreaterThan(0)
  expect(lost).toBeLessThan(hero.attack)
})

test('a wayfarer whom a newcomer wounds bleeds as much after somebody stronger has come', () => {
  const [weak, strong] = gather(makeRole(40), addVeterans(world).crane).map(({ player }) => player.hero) as [
    Hero,
    Hero,
  ]
  const wayfarer = world.wayfarers[0]!
  const [alone, together] = [weak, strong].map(friend => {
    wayfarer.matchWith(friend, 0.5)
    wayfarer.joinFight(clock.now)
    wayfarer.suffer(buffStates.bleeding, 2, clock.now, weak)
    wayfarer.beat(clock.now + 1000)
    wayfarer.recover(buffStates.bleeding)
    return 1 - wayfarer.hp / wayfarer.maxHp
  }) as [number, number]
  expect(alone).toBeGreaterThan(0.01)
  expect(together).toBeCloseTo(alone, 3)
})

test('who is dazed strikes until he hears of it, but no wayfarer does', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const [wayfarer] = world.wayfarers
  const canStrike = () => [player.hero, wayfarer!].map(hero => hero.canStrike)
  const daze = () => {
    for (const hero of [player.hero, wayfarer!]) hero.suffer(buffStates.dazed, 3, clock.now, hero)
  }
  daze()
  expect(canStrike()).toEqual([true, false])
  clock.advanceTo(clock.time + 800)
  // A second blow does not give him time anew.
  daze()
  clock.advanceTo(clock.time + 400)
  expect(canStrike()).toEqual([false, false])
})

test('who bleeds to death has lost to who wounded him, however he shields himself and is wounded anew', () => {
  const [one, other] = gather(makeRole(50), makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const falls: [Fighter, Fighter][] = []
  one.zone!.fell.follow((fallen, by) => falls.push([fallen, by]))
  one.joinFight(clock.now)
  one.hp = 1
  for (let i = 0; i < 4; i++) {
    one.suffer(buffStates.bleeding, 4, clock.now, other)
    one.suffer(buffStates.shielded, 4, clock.now, one)
    clock.advanceTo(clock.time + 500)
  }
  expect(falls).toEqual([[one, other]])
})
