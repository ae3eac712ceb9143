import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { AttackRecord, HitRecord, VictimRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates, skills, strikes } from '../../content/ids'
import type { World } from '../World'
import type { Fighter } from './Fighter'

const {
  soType_player: PLAYER,
  attackResult_common: COMMON,
  attackResult_miss: MISS,
  attackResult_powerHit: CRITICAL,
} = CommonStaticType

const {
  MING_ZHONG: HIT_RATE,
  SHAN_BI: DODGE_RATE,
  BAO_JI: CRITICAL_RATE,
  JIAN_REN: TOUGHNESS,
  PVP_HURT: DAMAGE_TO_PLAYERS,
  PVE_HURT: DAMAGE_TO_MONSTERS,
  HURT_PER2: DAMAGE_REDUCTION,
} = PropertyType

/** The chances between fighters with equal traits, and the highest chance that better traits can give. */
const MISS_CHANCE = 0.05
const CRITICAL_CHANCE = 0.12
const MAX_MISS_OR_CRITICAL_CHANCE = 0.5
/** A trait of this value doubles the chance against an opponent who does not have the opposing trait. */
const DOUBLING_TRAIT = 300
/** The damage of a hit, by its result. */
const damageFactors: Readonly<Record<number, number>> = { [MISS]: 0, [COMMON]: 1, [CRITICAL]: 1.6 }
/** Damage varies by this share in both directions. */
const RANDOM_VARIATION = 0.1
/** Players have much less HP than the monsters scaled to them, so armour counts more between players. */
const PVP_ARMOUR_FACTOR = 8
/** The largest share of another player's HP that an attack takes, before random variation and critical hits. */
const MAX_PVP_HP_SHARE = 1 / 5

interface SkillBuff {
  /** One of `buffStates`. */
  id: number
  seconds: number
  /** Whether the attacker gets the buff. By default his victims do. */
  onSelf?: boolean
  /** The chance that the skill causes the buff, from 0 to 1. By default it always does. */
  chance?: number
}

/** The buffs that some skills cause besides damage. */
const buffBySkill: Readonly<Record<number, SkillBuff>> = {
  [skills.swordWave.id]: { id: buffStates.bleeding, seconds: 4 },
  [skills.petalWave.id]: { id: buffStates.bleeding, seconds: 4 },
  [skills.swordPillar.id]: { id: buffStates.dazed, seconds: 2 },
  [skills.petalSea.id]: { id: buffStates.dazed, seconds: 2 },
  [skills.swordHeart.id]: { id: buffStates.shielded, seconds: 4, onSelf: true },
  [skills.petalHeart.id]: { id: buffStates.shielded, seconds: 4, onSelf: true },
  [strikes.bossSmash]: { id: buffStates.dazed, seconds: 1, chance: 0.25 },
}

export interface AttackOptions {
  attacker: Fighter
  /**
   * The kind of fighter that clients show as the attacker. Only needed for pets, which attack in their owner's name.
   */
  attackerKind?: number
  /** By default the attacker's own attack value. */
  attack?: number
  skill: SkillTemplateInfo
  level: number
  target: Fighter
  /** Where the client shows the skill. */
  aim: Readonly<Point>
  victims: readonly Fighter[]
}

/** Deals the damage, sends the attack to everyone who sees it, and then adds the skill's buff. */
export function resolveAttack(options: AttackOptions) {
  const { attacker, victims } = options
  const { zone } = attacker
  if (!zone) return
  const { now } = zone.world.clock
  for (const fighter of [attacker, ...victims]) fighter.enterCombat(now)
  const victimRecords = victims.map(victim => hitVictim(options, victim))
  const record = makeAttackRecord(options, victimRecords)
  zone.broadcast([attacker, ...victims], ProtocolCodes.TARGET_ATTACK, out => record.writeTo(out))
  addSkillBuff(options, zone.world)
}

/**
 * Deals the damage, and returns the result as clients read it. A victim takes one hit, because clients would draw the
 * numbers of several hits over each other.
 */
function hitVictim({ attacker, skill, level, ...options }: AttackOptions, victim: Fighter) {
  const attack = options.attack ?? attacker.attackAgainst(victim)
  const damage = averageDamage(attacker, victim, attack, skillPowerOf(attack, skill, level))
  const hits = victim.isDead ? [] : [rollHit(attacker, victim, damage)]
  return filled(VictimRecord, { id: victim.id, type: victim.kind, hits, serverState: victim.stateFlags })
}

function makeAttackRecord(options: AttackOptions, victims: VictimRecord[]) {
  const { attacker, attackerKind = attacker.kind, skill, level, target, aim } = options
  return filled(AttackRecord, {
    attackType: attackerKind,
    attackId: attacker.id,
    skillId: skill.templateId,
    skillLevel: level,
    targetId: target.id,
    targetType: target.kind,
    skillX: Math.round(aim.x),
    skillY: Math.round(aim.y),
    attackState: attacker.stateFlags,
    victims,
  })
}

function addSkillBuff({ attacker, skill, victims }: AttackOptions, { clock, random }: World) {
  const buff = buffBySkill[skill.templateId]
  if (!buff || random() > (buff.chance ?? 1)) return
  const receivers = buff.onSelf ? [attacker] : victims
  for (const fighter of receivers) fighter.addBuff(buff.id, buff.seconds, clock.now, attacker)
}

/** The description of a skill level contains two numbers: the percentage of the attack, and a fixed bonus. */
export function skillPowerOf(attack: number, { levels }: SkillTemplateInfo, level: number) {
  const [percent = 100, bonus = 0] = (levels[level - 1]?.descriptText || '100,0').split(',').map(Number)
  return (attack * percent) / 100 + bonus
}

/** The damage of an attack of this power before random variation. */
function averageDamage(attacker: Fighter, victim: Fighter, attack: number, power: number) {
  return attacker.kind === PLAYER && victim.kind === PLAYER
    ? averagePvpDamage(attacker, victim, attack, power)
    : averagePveDamage(attacker, victim, power)
}

function averagePveDamage(attacker: Fighter, victim: Fighter, power: number) {
  const damageTaken = 1 - victim.traitRateOf(DAMAGE_REDUCTION, attacker)
  const afterArmour = (power * 100) / (100 + victim.defence)
  return afterArmour * (1 + attacker.traitRateOf(DAMAGE_TO_MONSTERS)) * damageTaken
}

/**
 * Between players armour counts more than against monsters, and an attack takes only a limited share of the HP. This
 * keeps fights at a similar length, though attack and HP grow at different rates.
 */
function averagePvpDamage(attacker: Fighter, victim: Fighter, attack: number, power: number) {
  const damageTaken = 1 - victim.traitRateOf(DAMAGE_REDUCTION, attacker)
  const { maxHp, defence } = victim.hpAndDefenceAgainst(attacker)
  const afterArmour = power / (1 + (PVP_ARMOUR_FACTOR * defence) / attack)
  const damage = afterArmour * (1 + attacker.traitRateOf(DAMAGE_TO_PLAYERS, victim)) * damageTaken
  return victim.maxHp * Math.min(damage / maxHp, MAX_PVP_HP_SHARE)
}

const scaleChance = (base: number, trait: number, opposingTrait: number) =>
  Math.min(MAX_MISS_OR_CRITICAL_CHANCE, (base * (DOUBLING_TRAIT + trait)) / (DOUBLING_TRAIT + opposingTrait))

function missChanceOf(attacker: Fighter, victim: Fighter) {
  const dodgeRate = victim.traitOf(DODGE_RATE, attacker)
  return scaleChance(MISS_CHANCE, dodgeRate, attacker.traitOf(HIT_RATE, victim))
}

function criticalChanceOf(attacker: Fighter, victim: Fighter) {
  const criticalRate = attacker.traitOf(CRITICAL_RATE, victim)
  return scaleChance(CRITICAL_CHANCE, criticalRate, victim.traitOf(TOUGHNESS, attacker))
}

/** The hit can miss or be critical. */
function rollHit(attacker: Fighter, victim: Fighter, damage: number) {
  const { random } = attacker.zone!.world
  const result = rollHitResult(random(), missChanceOf(attacker, victim), criticalChanceOf(attacker, victim))
  const variation = 1 - RANDOM_VARIATION + 2 * RANDOM_VARIATION * random()
  const hitDamage = Math.ceil(damage * damageFactors[result]! * variation)
  return filled(HitRecord, { hp: victim.hurt(hitDamage, attacker), result })
}

function rollHitResult(roll: number, missChance: number, criticalChance: number) {
  if (roll < missChance) return MISS
  return roll > 1 - criticalChance ? CRITICAL : COMMON
}
