import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { message } from '../../../src/net/message'
import { i8, i32, num64 } from '../../../src/net/wire'
import { pay } from '../goods'
import type { ActivePlayer } from '../Player'
import { skillLevelAt } from '../rows'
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

/** Where the player wants to revive: the values of `place` in his request. The safe place is free. */
const RevivalPlace = { safe: 1, whereHeDied: 2 }
const REVIVAL_PRICE = 10

const attackRequest = message(ProtocolCodes.PLAYER_ATTACK, {
  targetId: num64,
  targetKind: i8,
  skillId: i32,
  x: i32,
  y: i32,
})
const reviveRequest = message(ProtocolCodes.PLAYER_RELIVE, { place: i8 })

/** Attacks and revivals. */
export function addFighting({ zones }: World) {
  zones.answer(attackRequest, answerAttack)
  zones.answer(reviveRequest, (hero, zone, { place }, player) => {
    if (!hero.isDead || !zone.mayRevive(hero)) return
    if (place === RevivalPlace.whereHeDied) reviveInPlace(player, zone)
    else revive(hero, zone.respawnPointOf(hero))
  })
}

function answerAttack(hero: Hero, zone: Zone, request: ReturnType<typeof attackRequest.read>) {
  const { targetId, targetKind, skillId, x, y } = request
  const skill = zone.skillsOf(hero).find(({ templateId }) => templateId === skillId)
  if (!skill || !canUseSkill(hero, skill)) return
  if (zone.tryLentSkill(hero, skill)) return startSkillCooldown(hero, skill)
  const target = zone.findFighter(targetKind, targetId)
  if (target && zone.isFoe(hero, target) && tryAttack(hero, zone, skill, target, { x, y })) return
  // The client attacks a monster that is out of its sight: remove it there. A corpse in sight stays until it disappears
  // by itself.
  const isSeen = target !== undefined && isInSight(target.pos, hero.pos)
  if (!isSeen && targetKind === CommonStaticType.soType_monster) zone.hideMonster(targetId, hero)
}

/**
 * The player pays to revive where he died, unless the fight is over. Wounded monsters delay their healing, so that he
 * can continue the fight.
 */
function reviveInPlace(player: ActivePlayer, zone: Zone) {
  const { hero } = player
  if (!zone.isOver && !pay(player, { diamonds: REVIVAL_PRICE })) return
  revive(hero, hero.pos)
  for (const monster of zone.monsters.values()) monster.delayHealingFor(hero)
}

/**
 * Attacks with a skill that `canUseSkill` has allowed: the hero dismounts, stands still and hits the target and other
 * enemies near the point `aim`. Returns false if the target is out of range.
 */
export function tryAttack(
  hero: Hero,
  zone: Zone,
  skill: SkillTemplateInfo,
  target: Fighter,
  aim: Readonly<Point>,
) {
  const maxDistance = skill.distance + LATENCY_DISTANCE
  if (distance(hero.pos, target.pos) > maxDistance || distance(aim, target.pos) > maxDistance) return false
  hero.setRiding(false)
  stopWalking(hero)
  startSkillCooldown(hero, skill)
  const foesNearby = zone
    .listFoes(hero)
    .filter(foe => foe !== target && distance(foe.pos, aim) <= SPLASH_RADIUS)
  const victims = [target, ...foesNearby].filter(foe => !foe.isShielded).slice(0, skill.affectCount)
  resolveAttack({ attacker: hero, skill, level: skillLevelAt(skill, hero.level), target, aim, victims })
  return true
}

export function canUseSkill(hero: Hero, skill: SkillTemplateInfo) {
  return hero.canAttack && skillLevelAt(skill, hero.level) > 0 && hero.areCooldownsOver(cooldownsOf(skill))
}

function startSkillCooldown(hero: Hero, skill: SkillTemplateInfo) {
  hero.startCooldowns(cooldownsOf(skill))
  hero.role.skillTimes.set(skill.templateId, hero.role.world.clock.now)
}

function cooldownsOf({ templateId, cd, commonCD }: SkillTemplateInfo): Cooldown[] {
  const ownCooldown: Cooldown = [templateId, cd]
  return commonCD ? [ownCooldown, ['anySkill', GLOBAL_COOLDOWN_MS]] : [ownCooldown]
}

/** Revives the hero at this position with full HP. */
export function revive(hero: Hero, pos: Readonly<Point>) {
  hero.hp = hero.maxHp
  hero.teleport(pos)
  hero.broadcast(ProtocolCodes.PLAYER_RELIVE, out => {
    out.writeNumber(hero.id)
    out.writeInt(Math.round(pos.x))
    out.writeInt(Math.round(pos.y))
    out.writeNumber(hero.hp)
  })
}
