import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { AttackRecord, HitRecord, VictimRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates, skills, strikes } from '../../content/ids'
import type { Fighter } from './Fighter'

const {
  soType_player: PLAYER,
  attackResult_common: COMMON,
  attackResult_miss: MISS,
  attackResult_powerHit: CRITICAL,
} = CommonStaticType

const { MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN, PVP_HURT, PVE_HURT, HURT_PER2 } = PropertyType

const MISS_CHANCE = 0.05
const CRITICAL_CHANCE = 0.12
const MAX_CHANCE = 0.5
/** A trait of this value doubles the chance against an opponent who does not have the opposing trait. */
const DOUBLING_TRAIT = 300
const CRITICAL_FACTOR = 1.6
/** Players have much less HP than the monsters scaled to them, so armour counts more between players. */
const PVP_ARMOUR_FACTOR = 8
/** The largest share of another player's HP that an attack takes, before random variation and critical hits. */
const MAX_PVP_HP_SHARE = 1 / 5
/** Skills that can hit this many targets deal their damage in several hits. */
const MIN_CROWD_TARGETS = 4
const HITS_ON_CROWD = 3

interface SkillBuff {
  state: number
  seconds: number
  onSelf?: boolean
  chance?: number
}

/** The buffs that some skills cause besides damage. */
const buffBySkill: Readonly<Record<number, SkillBuff>> = {
  [skills.swordWave.id]: { state: buffStates.bleeding, seconds: 4 },
  [skills.petalWave.id]: { state: buffStates.bleeding, seconds: 4 },
  [skills.swordPillar.id]: { state: buffStates.dazed, seconds: 2 },
  [skills.petalSea.id]: { state: buffStates.dazed, seconds: 2 },
  [skills.swordHeart.id]: { state: buffStates.shielded, seconds: 4, onSelf: true },
  [skills.petalHeart.id]: { state: buffStates.shielded, seconds: 4, onSelf: true },
  [strikes.bossSmash]: { state: buffStates.dazed, seconds: 1, chance: 0.25 },
}

export interface AttackOptions {
  attacker: Fighter
  /** Kind and attack of a pet or other helper that strikes for the attacker. */
  attackerKind?: number
  attack?: number
  skill: SkillTemplateInfo
  level: number
  target: Fighter
  aim: Readonly<Point>
  victims: readonly Fighter[]
}

/** Deals the damage, sends the attack to everyone who sees it, and then adds the skill's buff. */
export function resolveAttack({ skill, level, target, aim, victims, ...options }: AttackOptions) {
  const { attacker, attackerKind = attacker.kind } = options
  const { zone } = attacker
  if (!zone) return
  const { now } = zone.world.clock
  for (const fighter of [attacker, ...victims]) fighter.enterCombat(now)
  const victimRecords = victims.map(victim => {
    const attack = options.attack ?? attacker.attackAgainst(victim)
    const damage = averageDamage(attacker, victim, attack, skillPowerOf({ attack }, skill, level))
    const hits = rollHits(
      attacker,
      victim,
      damage,
      skill.affectCount >= MIN_CROWD_TARGETS ? HITS_ON_CROWD : 1,
    )
    return filled(VictimRecord, { id: victim.id, type: victim.kind, hits, serverState: victim.stateWord })
  })
  const record = filled(AttackRecord, {
    attackType: attackerKind,
    attackId: attacker.id,
    skillId: skill.templateId,
    skillLevel: level,
    targetId: target.id,
    targetType: target.kind,
    skillX: Math.round(aim.x),
    skillY: Math.round(aim.y),
    attackState: attacker.stateWord,
    victims: victimRecords,
  })
  zone.broadcast([attacker, ...victims], ProtocolCodes.TARGET_ATTACK, out => record.writeTo(out))
  const buff = buffBySkill[skill.templateId]
  if (!buff || zone.world.random() > (buff.chance ?? 1)) return
  const receivers = buff.onSelf ? [attacker] : victims
  for (const fighter of receivers) fighter.addBuff(buff.state, buff.seconds, now, attacker)
}

/** The description of a skill level contains two numbers: the percentage of the attack, and a fixed bonus. */
export function skillPowerOf(
  { attack }: Pick<Fighter, 'attack'>,
  { levels }: SkillTemplateInfo,
  level: number,
) {
  const [percent = 100, more = 0] = (levels[level - 1]?.descriptText || '100,0').split(',').map(Number)
  return (attack * percent) / 100 + more
}

/**
 * The damage before random variation. Between players armour counts more and the share of HP is limited, since attack and HP do not
 * grow at the same rate.
 */
function averageDamage(attacker: Fighter, victim: Fighter, attack: number, power: number) {
  const damageTaken = 1 - victim.traitRateOf(HURT_PER2, attacker)
  if (attacker.kind !== PLAYER || victim.kind !== PLAYER)
    return ((power * 100) / (100 + victim.defence)) * (1 + attacker.traitRateOf(PVE_HURT)) * damageTaken
  const { maxHp, defence } = victim.vitalsAgainst(attacker)
  const afterArmour = power / (1 + (PVP_ARMOUR_FACTOR * defence) / attack)
  const damage = afterArmour * (1 + attacker.traitRateOf(PVP_HURT, victim)) * damageTaken
  return victim.maxHp * Math.min(damage / maxHp, MAX_PVP_HP_SHARE)
}

const scaleChance = (base: number, trait: number, opposingTrait: number) =>
  Math.min(MAX_CHANCE, (base * (DOUBLING_TRAIT + trait)) / (DOUBLING_TRAIT + opposingTrait))

function rollHits(attacker: Fighter, victim: Fighter, damage: number, count: number) {
  const { random } = attacker.zone!.world
  const missChance = scaleChance(
    MISS_CHANCE,
    victim.traitOf(SHAN_BI, attacker),
    attacker.traitOf(MING_ZHONG, victim),
  )
  const criticalChance = scaleChance(
    CRITICAL_CHANCE,
    attacker.traitOf(BAO_JI, victim),
    victim.traitOf(JIAN_REN, attacker),
  )
  const hits: HitRecord[] = []
  for (let i = 0; i < count && !victim.isDead; i++) {
    const roll = random()
    const result = roll < missChance ? MISS : roll > 1 - criticalChance ? CRITICAL : COMMON
    const factor = result === MISS ? 0 : result === CRITICAL ? CRITICAL_FACTOR : 1
    const hitDamage = Math.ceil((damage * factor * (0.9 + 0.2 * random())) / count)
    hits.push(filled(HitRecord, { hp: victim.hurt(hitDamage, attacker), result }))
  }
  return hits
}
