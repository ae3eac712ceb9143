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
import type { Bot } from './Bot'
import { CopyInstance } from './CopyInstance'
import { resolveAttack } from './damage'
import type { Fighter } from './Fighter'
import { canUseSkill, tryAttack } from './fighting'
import type { Hero } from './Hero'
import { Monster } from './Monster'
import { scaleMonster } from './monsterStats'
import { moveToZone } from './moveToZone'

const { attackResult_miss: MISS, attackResult_powerHit: CRITICAL } = CommonStaticType

let clock: Clock
let world: World

beforeEach(() => {
  clock = new Clock(NOON)
  world = new World(clock)
})

/** A role whose companions all have this many stars. */
function makeRole(level: number, stars = 0) {
  const role = world.addRole('', 301, `侠客${world.nextId()}`, 1, level)
  if (stars > 0) for (const [type] of COMPANIONS) starsOf(role).set(type, stars)
  updateStrength(role)
  return role
}

/** Takes the roles into a copy in which everyone can attack everyone. */
function gather(...roles: Role[]) {
  const instance = new CopyInstance(world, { copyId: copies.LUANDOU2_COPYID })
  return roles.map(role => {
    const guest = new Guest(world, role)
    instance.admit(guest.player.hero)
    guest.arrive()
    return guest
  })
}

/** Attacks a victim with full HP many times, and sums up the results that the guest's client receives. */
function strikeOften(guest: Guest, attacker: Fighter, victim: Fighter, blows = 400) {
  const skill = findSkillRow(skills.slash.id)!
  guest.hear(ProtocolCodes.TARGET_ATTACK)
  for (let i = 0; i < blows; i++) {
    victim.hp = victim.maxHp
    resolveAttack({ attacker, skill, level: 1, target: victim, aim: victim.pos, victims: [victim] })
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

/** For each secondary property a measurement that grows with its value. */
const uses: Readonly<Record<number, (scene: Scene) => number>> = {
  [PropertyType.MING_ZHONG]: ({ guest, hero, rival }) => -strikeOften(guest, hero, rival).missed,
  [PropertyType.SHAN_BI]: ({ guest, hero, ghost }) => strikeOften(guest, ghost, hero).missed,
  [PropertyType.BAO_JI]: ({ guest, hero, ghost }) => strikeOften(guest, hero, ghost).critical,
  [PropertyType.JIAN_REN]: ({ guest, hero, rival }) => -strikeOften(guest, rival, hero).critical,
  [PropertyType.PVP_HURT]: ({ guest, hero, rival }) => strikeOften(guest, hero, rival).damage,
  [PropertyType.PVE_HURT]: ({ guest, hero, ghost }) => strikeOften(guest, hero, ghost).damage,
  [PropertyType.HURT_PER2]: ({ guest, hero, ghost }) => -strikeOften(guest, ghost, hero).damage,
  [PropertyType.EXP_PER]: ({ hero }) => hero.withExperienceBonus(1000),
  [PropertyType.MOVE_ADD]: ({ hero }) => hero.speed,
  [PropertyType.HP_HUIFU]({ hero, rival, ghost }) {
    for (const other of [rival, ghost]) other.hurt(other.hp, hero)
    clock.advance(10_000)
    hero.hp = 1
    clock.advance(2000)
    return hero.hp
  },
}

test.each(TRAITS)('a player with more of the property %i has a measurable advantage', trait => {
  const [plain, more] = [0, 3000].map(value => {
    clock = new Clock(NOON)
    world = new World(clock)
    const own = makeRole(50)
    world.strengthSources.push(role => (role === own ? [new PropertyValue(trait, value)] : []))
    updateStrength(own)
    const [guest, { player }] = gather(own, makeRole(50)) as [Guest, Guest]
    const { hero } = guest.player
    const row = findMonsterRow(monsters.caveGhost.id)!
    const ghost = new Monster(hero.zone!, row, hero.pos, scaleMonster(row, [hero]))
    hero.zone!.addMonster(ghost)
    return uses[trait]!({ guest, hero, rival: player.hero, ghost })
  })
  expect(more).toBeGreaterThan(plain!)
})

test('a skill for several targets hits each of them once, so that their damage numbers can be read', () => {
  const [guest, ...others] = gather(makeRole(50), makeRole(50), makeRole(50)) as [Guest, Guest, Guest]
  const { hero } = guest.player
  const victims = others.map(({ player }) => player.hero) as [Hero, Hero]
  const [target] = victims
  const skill = findSkillRow(skills.swordHeart.id)!
  resolveAttack({ attacker: hero, skill, level: 1, target, aim: target.pos, victims })
  const [payload] = guest.hear(ProtocolCodes.TARGET_ATTACK)
  expect(new AttackRecord().readFrom(payload!).victims.map(({ hits }) => hits.length)).toEqual([1, 1])
})

test('a fight between two equally strong players lasts between 8 and 60 seconds', () => {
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
        const skill = hero.zone!.skillsOf(hero).findLast(skill => canUseSkill(hero, skill))
        if (skill) tryAttack(hero, hero.zone!, skill, foe, foe.pos)
      }
      clock.advance(100)
    }
    return (clock.now - begin) / 1000
  })
  expect(Math.min(...times)).toBeGreaterThan(8)
  expect(Math.max(...times)).toBeLessThan(60)
})

test('no single attack of a strong player kills a player of level 1', () => {
  const { veteran } = addVeterans(world)
  const [guest, { player }] = gather(veteran, makeRole(1)) as [Guest, Guest]
  const { hero } = guest.player
  const victim = player.hero
  for (const skill of hero.zone!.skillsOf(hero)) {
    for (let i = 0; i < 100; i++) {
      victim.hp = victim.maxHp
      resolveAttack({ attacker: hero, skill, level: 1, target: victim, aim: victim.pos, victims: [victim] })
      expect(victim.isDead).toBe(false)
    }
  }
})

test('monsters and bots that were scaled to a strong player hit his weaker friend no harder than if he were alone', () => {
  const { veteran } = addVeterans(world)
  const [strong, weak] = gather(veteran, makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const row = findMonsterRow(monsters.foxQueen.id)!
  const makeBoss = (...heroes: Hero[]) =>
    new Monster(strong.zone!, row, strong.pos, scaleMonster(row, heroes))
  const [alone, together] = [makeBoss(weak), makeBoss(strong, weak)]
  expect(together.attackAgainst(weak) / alone.attackAgainst(weak)).toBeCloseTo(1)
  expect(together.attackAgainst(strong)).toBeGreaterThan(5 * alone.attackAgainst(weak))

  const [bot] = world.bots
  bot!.matchStrengthOf(strong, 0.5)
  expect(bot!.attackAgainst(weak)).toBe(0.5 * weak.attack)
  expect(bot!.attackAgainst(strong)).toBeCloseTo(0.5 * strong.attack, -1)
})

test('scaling a bot to a strong player changes nothing in its fight with a weaker one', () => {
  const { veteran } = addVeterans(world)
  const [strong, weak] = gather(veteran, makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const [bot] = world.bots as [Bot]
  moveToZone(bot, weak.zone!, weak.pos)
  const skill = findSkillRow(skills.slash.id)!
  /** The share of the victim's HP that all attacks take together. */
  const strikeOften = (attacker: Hero, victim: Hero) => {
    let share = 0
    for (let i = 0; i < 2000; i++) {
      victim.hp = victim.maxHp
      resolveAttack({ attacker, skill, level: 1, target: victim, aim: victim.pos, victims: [victim] })
      share += 1 - victim.hp / victim.maxHp
    }
    return share
  }
  const [together, alone] = [strong, weak].map(first => {
    bot.matchStrengthOf(first)
    return [strikeOften(weak, bot), strikeOften(bot, weak)]
  }) as [number[], number[]]
  for (const [i, share] of together.entries()) expect(share / alone[i]!).toBeCloseTo(1, 1)
})

test('bleeding takes less HP from a boss than one attack', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const { hero } = player
  const row = findMonsterRow(monsters.foxQueen.id)!
  const boss = new Monster(hero.zone!, row, hero.pos, { ...scaleMonster(row, [hero]), hp: 1_000_000 })
  hero.zone!.addMonster(boss)
  boss.enterCombat(clock.now)
  boss.addBuff(buffStates.bleeding, 2, clock.now, hero)
  clock.advance(1500)
  const lost = boss.maxHp - boss.hp
  expect(lost).toBeGreaterThan(0)
  expect(lost).toBeLessThan(hero.attack)
})

test("bleeding takes the same share of a bot's HP, even if the bot was scaled to a stronger player", () => {
  const [weak, strong] = gather(makeRole(40), addVeterans(world).veteran).map(
    ({ player }) => player.hero,
  ) as [Hero, Hero]
  const bot = world.bots[0]!
  const [alone, together] = [weak, strong].map(friend => {
    bot.matchStrengthOf(friend, 0.5)
    bot.enterCombat(clock.now)
    bot.addBuff(buffStates.bleeding, 2, clock.now, weak)
    bot.tick(clock.now + 1000)
    bot.removeBuffs(buffStates.bleeding)
    return 1 - bot.hp / bot.maxHp
  }) as [number, number]
  expect(alone).toBeGreaterThan(0.01)
  expect(together).toBeCloseTo(alone, 3)
})

test('a dazed player can still attack for a second, a dazed bot cannot', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const [bot] = world.bots
  const canStrike = () => [player.hero, bot!].map(hero => hero.canAttack)
  const daze = () => {
    for (const hero of [player.hero, bot!]) hero.addBuff(buffStates.dazed, 3, clock.now, hero)
  }
  daze()
  expect(canStrike()).toEqual([true, false])
  clock.advance(800)
  // Being dazed again does not extend this second.
  daze()
  clock.advance(400)
  expect(canStrike()).toEqual([false, false])
})

test('several enemies cannot keep a player dazed by taking turns', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const { hero } = player
  let dazedSeconds = 0
  for (let second = 0; second < 60; second++) {
    hero.addBuff(buffStates.dazed, 2, clock.now, hero)
    if (hero.isDazed) dazedSeconds++
    clock.advance(1000)
  }
  expect(dazedSeconds).toBeLessThan(30)
})

test('a player whom a daze skill has killed can be dazed as soon as he is revived', () => {
  const [{ player }] = gather(makeRole(50)) as [Guest]
  const { hero } = player
  hero.hurt(hero.hp, hero)
  hero.addBuff(buffStates.dazed, 2, clock.now, hero)
  hero.hp = hero.maxHp
  hero.addBuff(buffStates.dazed, 2, clock.now, hero)
  expect(hero.isDazed).toBe(true)
})

test('a player who bleeds to death counts as killed by the attacker, even if he shields himself and is wounded again', () => {
  const [one, other] = gather(makeRole(50), makeRole(50)).map(({ player }) => player.hero) as [Hero, Hero]
  const falls: [Fighter, Fighter][] = []
  one.zone!.died.listen((fallen, by) => falls.push([fallen, by]))
  one.enterCombat(clock.now)
  one.hp = 1
  for (let i = 0; i < 4; i++) {
    one.addBuff(buffStates.bleeding, 4, clock.now, other)
    one.addBuff(buffStates.shielded, 4, clock.now, one)
    clock.advance(500)
  }
  expect(falls).toEqual([[one, other]])
})
