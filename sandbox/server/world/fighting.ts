import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { pay } from '../goods'
import type { World } from '../World'
import type { Cooldown } from './Cooldowns'
import { resolveAttack } from './damage'
import type { Fighter } from './Fighter'
import type { Hero } from './Hero'
import { distance, isInSight } from './space'
import { stopWalking } from './walking'
import type { Zone } from './Zone'

/** After most skills no other skill can be used for this time, in milliseconds. */
const GLOBAL_COOLDOWN_MS = 800
/**
 * Tolerance for attack range, in pixels: both sides may have moved since the client sent the attack. Running covers
 * this distance in about a second.
 */
export const LATENCY_DISTANCE = 240
/** Other enemies this close to the target point of a skill are hit too, in pixels. */
const SPLASH_RADIUS = 170

const RevivalPlace = { safe: 1, inPlace: 2 }
const REVIVAL_PRICE = 10

/** Attacks and revivals. */
export function addFighting(world: World) {
  const { zones } = world
  zones.register(ProtocolCodes.PLAYER_ATTACK, (hero, zone, input) => {
    const targetId = input.readNumber()
    const targetKind = input.readByte()
    const skillId = input.readInt()
    const aim = { x: input.readInt(), y: input.readInt() }
    const skill = zone.skillsOf(hero).find(skill => skill.templateId === skillId)
    if (!skill || !canUseSkill(hero, skill)) return
    if (zone.useLentSkill(hero, skill)) {
      startSkillCooldown(hero, skill)
      return
    }
    const target = zone.findFighter(targetKind, targetId)
    if (target && zone.isFoe(hero, target) && tryAttack(hero, zone, skill, target, aim)) return
    // The client attacks a monster that is out of its sight: remove it there. A corpse in sight stays until it
    // disappears by itself.
    const isSeen = target !== undefined && isInSight(target.pos, hero.pos)
    if (!isSeen && targetKind === CommonStaticType.soType_monster) zone.hideMonster(targetId, hero)
  })
  zones.register(ProtocolCodes.PLAYER_RELIVE, (hero, zone, input, player) => {
    if (!hero.isDead || !zone.mayRevive(hero)) return
    const isInPlace = input.readByte() === RevivalPlace.inPlace
    if (isInPlace && !pay(player, { diamonds: REVIVAL_PRICE })) return
    revive(hero, isInPlace ? hero.pos : zone.respawnPointOf(hero))
    if (isInPlace) for (const monster of zone.monsters.values()) monster.delayHealingFor(hero)
  })
}

/**
 * Dismounts the hero, stops him and attacks. Returns false if the target is out of range. The caller checks the
 * cooldown with `canUseSkill`.
 */
export function tryAttack(
  hero: Hero,
  zone: Zone,
  skill: SkillTemplateInfo,
  target: Fighter,
  aim: Readonly<Point>,
) {
  const reach = skill.distance + LATENCY_DISTANCE
  if (distance(hero.pos, target.pos) > reach || distance(aim, target.pos) > reach) return false
  hero.setRiding(false)
  stopWalking(hero)
  startSkillCooldown(hero, skill)
  const others = zone.listFoes(hero).filter(foe => foe !== target && distance(foe.pos, aim) <= SPLASH_RADIUS)
  const victims = [target, ...others].filter(foe => !foe.isShielded).slice(0, skill.affectCount)
  resolveAttack({ attacker: hero, skill, level: skillLevelOf(hero, skill), target, aim, victims })
  return true
}

export function canUseSkill(hero: Hero, skill: SkillTemplateInfo) {
  return hero.canAttack && skillLevelOf(hero, skill) > 0 && hero.areCooldownsOver(cooldownsOf(skill))
}

function startSkillCooldown(hero: Hero, skill: SkillTemplateInfo) {
  hero.startCooldowns(cooldownsOf(skill))
  hero.role.skillTimes.set(skill.templateId, hero.role.world.clock.now)
}

function cooldownsOf({ templateId, cd, commonCD }: SkillTemplateInfo): Cooldown[] {
  const own: Cooldown = [templateId, cd]
  return commonCD ? [own, ['blow', GLOBAL_COOLDOWN_MS]] : [own]
}

/** Revives the hero with full HP. */
export function revive(hero: Hero, place: Readonly<Point>) {
  hero.hp = hero.maxHp
  hero.teleport(place)
  hero.broadcast(ProtocolCodes.PLAYER_RELIVE, out => {
    out.writeNumber(hero.id)
    out.writeInt(Math.round(place.x))
    out.writeInt(Math.round(place.y))
    out.writeNumber(hero.hp)
  })
}

function skillLevelOf({ level }: Hero, skill: SkillTemplateInfo) {
  return skill.needLevel.filter(need => need <= level).length
}
