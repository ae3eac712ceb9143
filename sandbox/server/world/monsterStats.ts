import type { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { careerSkills, skillLevelAt } from '../rows'
import { basePropertiesAt } from '../strength'
import { skillPowerOf } from './damage'
import type { Fighter } from './Fighter'
import type { Hero } from './Hero'

export interface MonsterStats {
  level: number
  hp: number
  attack: number
  /**
   * Limits the attack against each player to this multiple of `balancedAttackOn(player)`, so that a weak player in a
   * strong team is hit no harder than alone.
   */
  attackFactor: number
}

/**
 * The damage of a plain attack by a player of this level without equipment. It is the unit in which the HP of monsters
 * are chosen.
 */
const plainDamageAt = (level: number) => 150 + 14 * level
const monsterAttackAt = (level: number) => 35 + 20 * (level - 1)

/** The stats of the monster's table row. */
export function statsOfRow({ level, totalHp }: MonsterTemplateInfo): MonsterStats {
  return { level, hp: totalHp, attack: monsterAttackAt(level), attackFactor: Number.POSITIVE_INFINITY }
}

/**
 * Makes a monster as hard for these heroes as that of the table row is for an unequipped player of its own level: it
 * survives as many attacks, and its attacks take the same share of a hero's HP. A factor above 1 makes it harder.
 */
export function scaleMonster(
  { level, totalHp }: MonsterTemplateInfo,
  heroes: readonly Hero[],
  factor = 1,
): MonsterStats {
  const attacksToKill = totalHp / plainDamageAt(level)
  const average = (getValue: (hero: Hero) => number) =>
    heroes.reduce((sum, hero) => sum + getValue(hero), 0) / heroes.length
  return {
    level: Math.round(average(hero => hero.level)),
    hp: Math.round(attacksToKill * factor * heroes.length * average(plainDamageOf)),
    attack: Math.round(factor * average(balancedAttackOn)),
    attackFactor: factor,
  }
}

/** Keeps the HP and reduces the attack, for monsters that are fought for minutes. */
export function weakenAttack(stats: MonsterStats, share: number): MonsterStats {
  return { ...stats, attack: stats.attack * share, attackFactor: stats.attackFactor * share }
}

function plainDamageOf(hero: Hero) {
  const plainAttack = careerSkills(hero.role.self.career)[0]!
  return skillPowerOf(hero.attack, plainAttack, skillLevelAt(plainAttack, hero.level))
}

/**
 * The attack value for a fair fight against this fighter: it takes the same share of his HP as a monster of his level
 * takes from a player without equipment.
 */
export function balancedAttackOn({ level, maxHp, defence }: Fighter) {
  const unequipped = basePropertiesAt(level)
  return (monsterAttackAt(level) * (maxHp / unequipped.life) * (100 + defence)) / (100 + unequipped.defence)
}
