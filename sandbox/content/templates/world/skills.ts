import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import { SkillLevel, SkillTemplateInfo } from '../../../../src/data/templates/SkillTemplateList'
import { filled } from '../../../../src/net/wire'
import { skills, sounds, strikes } from '../../ids'
import type { Tables } from '../../rows'
import { describe } from '../../texts/describe'

const HIT_EFFECT = 106
const CHARACTER_SKILL = 1

/** The timing of a monster's attack, in frames from the start of the cast. It hits when the monster lands after its leap. */
const monsterTiming = {
  hitEffectDelay: 10,
  behitEffectDelay: 18,
  bloodDelay: 20,
  shakeDelay: 20,
  hitBackDelay: 20,
}
/** The timing of attacks by players and pets. They hit later, because the swing takes longer. */
export const stroke = {
  hitEffectDelay: 20,
  behitEffectDelay: 28,
  bloodDelay: 30,
  shakeDelay: 30,
  hitBackDelay: 30,
}

/**
 * Makes a skill level for each requirement: a player level, or the stars of a companion. The values replace `{0}` and `{1}` in
 * the description.
 */
const levels = (needs: readonly number[], valuesOf: (level: number) => readonly number[]) =>
  needs.map((needLevel, i) => filled(SkillLevel, { needLevel, descriptText: valuesOf(i + 1).join(',') }))

interface CareerSkill {
  /** The effect without a god weapon, and with each of them. */
  effects: readonly [plain: number, ice: number, fire: number, thunder: number]
  /** The player level at which the skill is learned. */
  firstLevel: number
  /** The cooldown. */
  seconds: number
  distance: number
  targets: number
  /** In percent of the attack. */
  damage: number
}

/** Effects that are shown at the target. All others start at the attacker. */
const EFFECTS_AT_TARGET: readonly number[] = [9011, 9021, 9041, 9031, 9051, 9014, 9033, 9043, 9053]

const GOD_WEAPONS = ['', '·寒冰', '·烈焰', '·惊雷']
/** The offsets between the id of a skill and the ids of its versions for god weapons. */
const GOD_WEAPON_STEPS = [0, 400, 500, 600]
const CAREER_SKILL_LEVELS = 8
/** The sounds of the plain attack and of all other skills, by career. */
const SOUNDS = [
  [sounds.swordSwing, sounds.swordSkill],
  [sounds.fanSwing, sounds.petalSkill],
]

function careerSkill(
  career: number,
  place: number,
  { id, name }: { id: number; name: string },
  skill: CareerSkill,
) {
  const isDefault = place === 0
  const needs = Array.from({ length: CAREER_SKILL_LEVELS }, (_, i) => skill.firstLevel + i * 10)
  const target = skill.targets > 1 ? `最多${skill.targets}个目标` : '目标'
  describe(`skillDes${id}`, `对${target}造成攻击{0}%的伤害，并附加{1}点伤害。`)
  return GOD_WEAPON_STEPS.map((step, weapon) => {
    const effect = skill.effects[weapon]!
    const isAtFoe = EFFECTS_AT_TARGET.includes(effect)
    return filled(SkillTemplateInfo, {
      ...stroke,
      templateId: id + step,
      iconPath: String(id + step),
      name: name + GOD_WEAPONS[weapon],
      skillType: CHARACTER_SKILL,
      cd: skill.seconds * 1000,
      commonCD: true,
      attackEffect: isAtFoe ? 0 : effect,
      showWeaponEffect: true,
      behitEffect: isAtFoe ? effect : HIT_EFFECT,
      isDefault,
      showSkillName: !isDefault,
      distance: skill.distance,
      place,
      needCareer: career,
      affectCount: skill.targets,
      sound: SOUNDS[career - 1][isDefault ? 0 : 1],
      isShake: skill.targets >= 5,
      autoSelectTarget: true,
      isAFKUse: !isDefault,
      playAction: true,
      levels: levels(needs, level => [skill.damage + level * 10, level * level * 20]),
    })
  })
}

const swordsman = [
  careerSkill(1, 0, skills.slash, {
    effects: [0, 9311, 9310, 9312],
    firstLevel: 1,
    seconds: 0.9,
    distance: 150,
    targets: 1,
    damage: 100,
  }),
  careerSkill(1, 1, skills.swordWave, {
    effects: [9011, 9041, 9051, 9031],
    firstLevel: 1,
    seconds: 4,
    distance: 220,
    targets: 3,
    damage: 130,
  }),
  careerSkill(1, 2, skills.swordRain, {
    effects: [9012, 9044, 9054, 9034],
    firstLevel: 5,
    seconds: 8,
    distance: 240,
    targets: 5,
    damage: 150,
  }),
  careerSkill(1, 3, skills.swordPillar, {
    effects: [9013, 9042, 9052, 9032],
    firstLevel: 12,
    seconds: 12,
    distance: 300,
    targets: 4,
    damage: 200,
  }),
  careerSkill(1, 4, skills.swordHeart, {
    effects: [9014, 9043, 9053, 9033],
    firstLevel: 20,
    seconds: 20,
    distance: 240,
    targets: 8,
    damage: 300,
  }),
]

/** The maiden attacks from farther away and deals a little less damage. */
const maiden = [
  careerSkill(2, 0, skills.fanSweep, {
    effects: [0, 9311, 9310, 9312],
    firstLevel: 1,
    seconds: 0.9,
    distance: 260,
    targets: 1,
    damage: 90,
  }),
  careerSkill(2, 1, skills.petalWave, {
    effects: [9021, 9041, 9051, 9031],
    firstLevel: 1,
    seconds: 4,
    distance: 300,
    targets: 3,
    damage: 120,
  }),
  careerSkill(2, 2, skills.petalLine, {
    effects: [9022, 9042, 9052, 9032],
    firstLevel: 5,
    seconds: 8,
    distance: 320,
    targets: 5,
    damage: 140,
  }),
  careerSkill(2, 3, skills.petalSea, {
    effects: [9023, 9044, 9054, 9034],
    firstLevel: 12,
    seconds: 12,
    distance: 320,
    targets: 6,
    damage: 170,
  }),
  careerSkill(2, 4, skills.petalHeart, {
    effects: [9024, 9043, 9053, 9033],
    firstLevel: 20,
    seconds: 20,
    distance: 300,
    targets: 8,
    damage: 280,
  }),
]

type CompanionSkill = [name: keyof typeof skills, text: string, perLevel: number, property?: number]

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
const { PVE_HURT, PVP_HURT, HP_HUIFU, MOVE_ADD, HURT_PER2 } = PropertyType

/**
 * Three skills for each companion, learned at its stars 1, 6 and 11. Only the pet's bite is an attack; all others raise a
 * property of the player.
 */
const companionSkills: Record<number, CompanionSkill[]> = {
  [CommonStaticType.style_Horse]: [
    ['mountCharge', '移动速度提升{0}%。', 2, MOVE_ADD],
    ['mountGuard', '主人受到的伤害减少{0}%。', 1, HURT_PER2],
    ['mountRoar', '主人防御提升{0}点。', 60, PU_FANG],
  ],
  [CommonStaticType.style_Wind]: [
    ['wingGust', '主人闪避提升{0}点。', 15, SHAN_BI],
    ['wingVeil', '主人坚韧提升{0}点。', 15, JIAN_REN],
    ['wingStorm', '主人命中提升{0}点。', 15, MING_ZHONG],
  ],
  [CommonStaticType.style_FaBao]: [
    ['treasureLight', '主人暴击提升{0}点。', 15, BAO_JI],
    ['treasureSeal', '对妖魔的伤害提升{0}%。', 1, PVE_HURT],
    ['treasureDraw', '主人攻击提升{0}点。', 60, PU_GONG],
  ],
  [CommonStaticType.style_ZhengLing]: [
    ['spiritWard', '主人坚韧提升{0}点。', 15, JIAN_REN],
    ['spiritChain', '对其他玩家的伤害提升{0}%。', 1, PVP_HURT],
    ['spiritEye', '主人防御提升{0}点。', 60, PU_FANG],
  ],
  [CommonStaticType.style_ShenJian]: [
    ['swordFlight', '主人攻击提升{0}点。', 80, PU_GONG],
    ['swordShadow', '对其他玩家的伤害提升{0}%。', 1, PVP_HURT],
    ['swordOath', '主人暴击提升{0}点。', 20, BAO_JI],
  ],
  [CommonStaticType.style_Foot]: [
    ['swiftStep', '移动速度提升{0}%。', 1, MOVE_ADD],
    ['lotusStep', '主人生命提升{0}点。', 300, SHENG_MING],
    ['shadowStep', '主人闪避提升{0}点。', 15, SHAN_BI],
  ],
  [CommonStaticType.style_Pet]: [
    ['petBite', '仙宠扑咬目标，造成主人攻击{0}%的伤害。', 40],
    ['petHowl', '主人攻击提升{0}点。', 40, PU_GONG],
    ['petHeal', '主人脱战后的生命恢复提升{0}%。', 5, HP_HUIFU],
  ],
}

/** The property that each level of a companion's skill adds, by skill id. Percent properties are in hundredths of a percent. */
export const skillGains = new Map<number, PropertyValue>()
for (const [skill, , perLevel, property] of Object.values(companionSkills).flat()) {
  if (!property) continue
  const value = PropertyType.isPerProperty(property) ? 100 * perLevel : perLevel
  skillGains.set(skills[skill].id, new PropertyValue(property, value))
}

/** The pet's bite has a cooldown and a target; all other companion skills are passive. */
const petBite: Partial<SkillTemplateInfo> = {
  ...stroke,
  targetType: 0,
  cd: 3000,
  behitEffect: HIT_EFFECT,
  distance: 260,
  affectCount: 1,
  isAFKUse: true,
  playAction: true,
}

const companionSkillRows = Object.entries(companionSkills).flatMap(([type, taught]) =>
  taught.map(([skill, text, perLevel], place) => {
    const { id, name } = skills[skill]
    describe(`skillDes${id}`, text)
    const stars = [1, 6, 11].map(star => star + place * 5)
    return filled(SkillTemplateInfo, {
      templateId: id,
      iconPath: String(id),
      name,
      targetType: 1,
      skillType: Number(type),
      place,
      levels: levels(stars, level => [perLevel * level]),
      ...(skill === 'petBite' && petBite),
    })
  }),
)

interface LentSkill {
  seconds: number
  /** In percent of the attack. */
  damage?: number
  toSelf?: boolean
  targets?: number
  isDefault?: boolean
}

function lentSkill({ id, name }: { id: number; name: string }, text: string, skill: LentSkill) {
  const { seconds, damage = 100, toSelf = false, targets = 1, isDefault = false } = skill
  describe(`skillDes${id}`, text)
  return filled(SkillTemplateInfo, {
    ...stroke,
    templateId: id,
    iconPath: String(id),
    name,
    targetType: toSelf ? 1 : 0,
    skillType: CHARACTER_SKILL,
    cd: seconds * 1000,
    behitEffect: toSelf ? 0 : HIT_EFFECT,
    isDefault,
    showSkillName: !isDefault,
    distance: 260,
    affectCount: targets,
    sound: toSelf ? 0 : sounds.fanSwing,
    autoSelectTarget: !toSelf,
    isAFKUse: !toSelf,
    playAction: !toSelf,
    levels: levels([1], () => [damage]),
  })
}

const lentByCopies = [
  lentSkill(skills.heal, '恢复大量生命。', { seconds: 30, toSelf: true }),
  lentSkill(skills.haste, '短时间内移动速度大幅提升。', { seconds: 20, toSelf: true }),
  lentSkill(skills.catchNet, '抛出绳索，捕捉一只小妖。', { seconds: 1, isDefault: true }),
  lentSkill(skills.catchChain, '连续抛出绳索，捕捉同一只小妖。', { seconds: 6, damage: 300 }),
  lentSkill(skills.catchAll, '撒下大网，捕捉周围的小妖。', { seconds: 12, targets: 5 }),
]

const strike = (templateId: number, name: string, distance: number, more: Partial<SkillTemplateInfo> = {}) =>
  filled(SkillTemplateInfo, {
    ...monsterTiming,
    templateId,
    name,
    cd: 2000,
    behitEffect: HIT_EFFECT,
    distance,
    affectCount: 1,
    playAction: true,
    ...more,
  })

const skillRows = [
  ...swordsman.flat(),
  ...maiden.flat(),
  ...companionSkillRows,
  ...lentByCopies,
  strike(strikes.claw, '撕抓', 120),
  strike(strikes.bossSmash, '震山', 200, { isShake: true }),
  strike(strikes.pet, '灵击', 200, stroke),
]

export default {
  skillTemplateList: skillRows,
} satisfies Tables
