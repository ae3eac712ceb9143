import type { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import { careerSkills } from '../rows'
import { bodyAt } from '../strength'
import { powerOf } from './blows'
import type { Fighter } from './Fighter'
import type { Hero } from './Hero'

/** What a monster bears, and how hard it strikes. */
export interface Strength {
  level: number
  hp: number
  attack: number
  /** How much harder than usual it strikes whoever it meets: nobody suffers for a stronger friend. */
  factor: number
}

/** What a plain blow of a player of that level takes: monsters bear as many of them at every level. */
const blowAt = (level: number) => 150 + 14 * level
const attackAt = (level: number) => 35 + 20 * (level - 1)

/** As its row says. */
export function strengthOf({ level, totalHp }: MonsterTemplateInfo): Strength {
  return { level, hp: totalHp, attack: attackAt(level), factor: Number.POSITIVE_INFINITY }
}

/**
 * The same monster for these heroes, however strong they have become: it bears as many blows of theirs, and takes as
 * much of their life, as it does with somebody of their level who owns nothing yet. The factor makes it harder.
 */
export function measure(
  { level, totalHp }: MonsterTemplateInfo,
  heroes: readonly Hero[],
  factor = 1,
): Strength {
  const blows = totalHp / blowAt(level)
  const average = (measured: (hero: Hero) => number) =>
    heroes.reduce((sum, hero) => sum + measured(hero), 0) / heroes.length
  return {
    level: Math.round(average(hero => hero.level)),
    hp: Math.round(blows * factor * heroes.length * average(blowOf)),
    attack: Math.round(factor * average(woundOf)),
    factor,
  }
}

/** Bears as much, and strikes with a part of its strength: for those who are fought for minutes. */
export function soften(strength: Strength, share: number): Strength {
  return { ...strength, attack: strength.attack * share, factor: strength.factor * share }
}

function blowOf(hero: Hero) {
  const [plain] = careerSkills(hero.role.self.career)
  return powerOf(hero, plain!, plain!.needLevel.filter(need => need <= hero.level).length)
}

/** The attack that takes the same share of his life as a monster of his level takes of a plain body's. */
export function woundOf({ level, maxHp, defence }: Fighter) {
  const body = bodyAt(level)
  return (attackAt(level) * (maxHp / body.life) * (100 + defence)) / (100 + body.defence)
}
