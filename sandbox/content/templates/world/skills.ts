import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import { SkillLevel, SkillTemplateInfo } from '../../../../src/data/templates/SkillTemplateList'
import { filled } from '../../../../src/net/wire'
import { companions } from '../../companions'
import { Career, type CompanionKind, skills, sounds, strikes } from '../../ids'
import type { Tables } from '../../rows'
import { addText } from '../../texts/descriptions'

/** A white spark, see `effects.ts`. */
const HIT_EFFECT = 106
/** The `skillType` of a character's own skills. Those of companions have the companion's type. */
const CHARACTER_SKILL = 1
/** Values of `targetType`. */
const SkillTarget = { enemy: 0, self: 1 }

/** The timing of a monster's attack, in frames from the start of the cast. The hit comes in the middle of its leap. */
const monsterTiming = {
  hitEffectDelay: 10,
  behitEffectDelay: 18,
  bloodDelay: 20,
  shakeDelay: 20,
  hitBackDelay: 20,
}
/** The timing of attacks by players and pets. They hit later than monsters, because the swing takes longer. */
export const playerTiming = {
  hitEffectDelay: 20,
  behitEffectDelay: 28,
  bloodDelay: 30,
  shakeDelay: 30,
  hitBackDelay: 30,
}

/**
 * Makes the levels of a skill. `requirements` has the player level, or the stars of the companion, that each skill
 * level needs. `valuesOf` returns the numbers that replace `{0}` and `{1}` in the description.
 */
const skillLevels = (requirements: readonly number[], valuesOf: (level: number) => readonly number[]) =>
  requirements.map((needLevel, i) =>
    filled(SkillLevel, { needLevel, descriptText: valuesOf(i + 1).join(',') }),
  )

/** The effects of skills with a god weapon, by shape: ice for the cudgel, fire for the blade, thunder for the axe. */
const GOD_WEAPON_EFFECTS = {
  missile: [9311, 9310, 9312],
  wave: [9041, 9051, 9031],
  line: [9042, 9052, 9032],
  ring: [9044, 9054, 9034],
  burst: [9043, 9053, 9033],
} as const

/** The effects without a god weapon. The plain attacks have none. */
const SKILL_EFFECTS = {
  swordWave: 9011,
  swordRain: 9012,
  swordPillar: 9013,
  swordHeart: 9014,
  petalWave: 9021,
  petalLine: 9022,
  petalSea: 9023,
  petalHeart: 9024,
} as const

/** Effects that are shown at the target. All others start at the attacker. */
const EFFECTS_AT_TARGET: readonly number[] = [
  SKILL_EFFECTS.swordWave,
  SKILL_EFFECTS.petalWave,
  SKILL_EFFECTS.swordHeart,
  ...GOD_WEAPON_EFFECTS.wave,
  ...GOD_WEAPON_EFFECTS.burst,
]

/** The versions of a skill: without a god weapon, and with each of the three. Their ids have these offsets. */
const SKILL_VERSIONS = [
  { idOffset: 0, suffix: '' },
  { idOffset: 400, suffix: '·寒冰' },
  { idOffset: 500, suffix: '·烈焰' },
  { idOffset: 600, suffix: '·惊雷' },
]

interface CareerSkill {
  skill: { id: number; name: string }
  sound: number
  /** One of `SKILL_EFFECTS`, or 0. */
  effect: number
  godWeaponEffects: keyof typeof GOD_WEAPON_EFFECTS
  /** The player level at which the skill is learned. */
  firstLevel: number
  cooldownSeconds: number
  /** The range in map pixels. */
  distance: number
  targets: number
  /** The damage in percent of the attacker's attack value. */
  damagePercent: number
}

const CAREER_SKILL_LEVELS = 8

/** Makes the rows for the skills of a career. The first skill is its plain attack. */
const careerSkillRows = (career: number, list: readonly CareerSkill[]) =>
  list.flatMap((info, index) => {
    const { id } = info.skill
    const target = info.targets > 1 ? `最多${info.targets}个目标` : '目标'
    addText(`skillDes${id}`, `对${target}造成攻击{0}%的伤害，并附加{1}点伤害。`)
    const common = fieldsOfCareerSkill(career, index, info)
    const effects = [info.effect, ...GOD_WEAPON_EFFECTS[info.godWeaponEffects]]
    return SKILL_VERSIONS.map(({ idOffset, suffix }, version) => {
      const effect = effects[version]!
      const isAtTarget = EFFECTS_AT_TARGET.includes(effect)
      return filled(SkillTemplateInfo, {
        ...common,
        templateId: id + idOffset,
        iconPath: String(id + idOffset),
        name: info.skill.name + suffix,
        attackEffect: isAtTarget ? 0 : effect,
        behitEffect: isAtTarget ? effect : HIT_EFFECT,
      })
    })
  })

/** The fields that all versions of a skill share. */
function fieldsOfCareerSkill(career: number, index: number, info: CareerSkill): Partial<SkillTemplateInfo> {
  const { sound, firstLevel, cooldownSeconds, distance, targets, damagePercent } = info
  const isPlainAttack = index === 0
  const requirements = Array.from({ length: CAREER_SKILL_LEVELS }, (_, i) => firstLevel + i * 10)
  return {
    ...playerTiming,
    skillType: CHARACTER_SKILL,
    cd: cooldownSeconds * 1000,
    commonCD: true,
    showWeaponEffect: true,
    isDefault: isPlainAttack,
    showSkillName: !isPlainAttack,
    distance,
    place: index,
    needCareer: career,
    affectCount: targets,
    sound,
    isShake: targets >= 5,
    autoSelectTarget: true,
    isAFKUse: !isPlainAttack,
    playAction: true,
    levels: skillLevels(requirements, level => [damagePercent + level * 10, level * level * 20]),
  }
}

const swordsmanSkills = careerSkillRows(Career.swordsman, [
  {
    skill: skills.slash,
    sound: sounds.swordSwing,
    effect: 0,
    godWeaponEffects: 'missile',
    firstLevel: 1,
    cooldownSeconds: 0.9,
    distance: 150,
    targets: 1,
    damagePercent: 100,
  },
  {
    skill: skills.swordWave,
    sound: sounds.swordWave,
    effect: SKILL_EFFECTS.swordWave,
    godWeaponEffects: 'wave',
    firstLevel: 1,
    cooldownSeconds: 4,
    distance: 220,
    targets: 3,
    damagePercent: 130,
  },
  {
    skill: skills.swordRain,
    sound: sounds.swordRain,
    effect: SKILL_EFFECTS.swordRain,
    godWeaponEffects: 'ring',
    firstLevel: 5,
    cooldownSeconds: 8,
    distance: 240,
    targets: 5,
    damagePercent: 150,
  },
  {
    skill: skills.swordPillar,
    sound: sounds.swordPillar,
    effect: SKILL_EFFECTS.swordPillar,
    godWeaponEffects: 'line',
    firstLevel: 12,
    cooldownSeconds: 12,
    distance: 300,
    targets: 4,
    damagePercent: 200,
  },
  {
    skill: skills.swordHeart,
    sound: sounds.swordHeart,
    effect: SKILL_EFFECTS.swordHeart,
    godWeaponEffects: 'burst',
    firstLevel: 20,
    cooldownSeconds: 20,
    distance: 240,
    targets: 8,
    damagePercent: 300,
  },
])

/** The maiden attacks from farther away and deals a little less damage. */
const maidenSkills = careerSkillRows(Career.maiden, [
  {
    skill: skills.fanSweep,
    sound: sounds.fanSwing,
    effect: 0,
    godWeaponEffects: 'missile',
    firstLevel: 1,
    cooldownSeconds: 0.9,
    distance: 260,
    targets: 1,
    damagePercent: 90,
  },
  {
    skill: skills.petalWave,
    sound: sounds.petalWave,
    effect: SKILL_EFFECTS.petalWave,
    godWeaponEffects: 'wave',
    firstLevel: 1,
    cooldownSeconds: 4,
    distance: 300,
    targets: 3,
    damagePercent: 120,
  },
  {
    skill: skills.petalLine,
    sound: sounds.petalLine,
    effect: SKILL_EFFECTS.petalLine,
    godWeaponEffects: 'line',
    firstLevel: 5,
    cooldownSeconds: 8,
    distance: 320,
    targets: 5,
    damagePercent: 140,
  },
  {
    skill: skills.petalSea,
    sound: sounds.petalSea,
    effect: SKILL_EFFECTS.petalSea,
    godWeaponEffects: 'ring',
    firstLevel: 12,
    cooldownSeconds: 12,
    distance: 320,
    targets: 6,
    damagePercent: 170,
  },
  {
    skill: skills.petalHeart,
    sound: sounds.petalHeart,
    effect: SKILL_EFFECTS.petalHeart,
    godWeaponEffects: 'burst',
    firstLevel: 20,
    cooldownSeconds: 20,
    distance: 300,
    targets: 8,
    damagePercent: 280,
  },
])

/** `perLevel` replaces `{0}` in the text at level 1. Each level of the skill raises the property by this amount. */
type CompanionSkill = [skill: keyof typeof skills, text: string, perLevel: number, property?: number]

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
const { PVE_HURT, PVP_HURT, HP_HUIFU, MOVE_ADD, HURT_PER2 } = PropertyType

/**
 * Three skills for each companion, learned at its stars 1, 6 and 11. Every five further stars add a level. Only the
 * pet's bite is an attack; all others raise a property of the player.
 */
const companionSkills: Readonly<Record<CompanionKind, CompanionSkill[]>> = {
  mount: [
    ['mountCharge', '移动速度提升{0}%。', 2, MOVE_ADD],
    ['mountGuard', '主人受到的伤害减少{0}%。', 1, HURT_PER2],
    ['mountRoar', '主人防御提升{0}点。', 60, PU_FANG],
  ],
  wings: [
    ['wingGust', '主人闪避提升{0}点。', 15, SHAN_BI],
    ['wingVeil', '主人坚韧提升{0}点。', 15, JIAN_REN],
    ['wingStorm', '主人命中提升{0}点。', 15, MING_ZHONG],
  ],
  treasure: [
    ['treasureLight', '主人暴击提升{0}点。', 15, BAO_JI],
    ['treasureSeal', '对妖魔的伤害提升{0}%。', 1, PVE_HURT],
    ['treasureDraw', '主人攻击提升{0}点。', 60, PU_GONG],
  ],
  spirit: [
    ['spiritWard', '主人坚韧提升{0}点。', 15, JIAN_REN],
    ['spiritChain', '对其他玩家的伤害提升{0}%。', 1, PVP_HURT],
    ['spiritEye', '主人防御提升{0}点。', 60, PU_FANG],
  ],
  sword: [
    ['swordFlight', '主人攻击提升{0}点。', 80, PU_GONG],
    ['swordShadow', '对其他玩家的伤害提升{0}%。', 1, PVP_HURT],
    ['swordOath', '主人暴击提升{0}点。', 20, BAO_JI],
  ],
  footprints: [
    ['swiftStep', '移动速度提升{0}%。', 1, MOVE_ADD],
    ['lotusStep', '主人生命提升{0}点。', 300, SHENG_MING],
    ['shadowStep', '主人闪避提升{0}点。', 15, SHAN_BI],
  ],
  pet: [
    ['petBite', '仙宠扑咬目标，造成主人攻击{0}%的伤害。', 40],
    ['petHowl', '主人攻击提升{0}点。', 40, PU_GONG],
    ['petHeal', '主人脱战后的生命恢复提升{0}%。', 5, HP_HUIFU],
  ],
}

/** What each level of a companion's skill adds, by skill id. Percent properties are in hundredths of a percent. */
export const skillGains = new Map<number, PropertyValue>()
for (const [skill, , perLevel, property] of Object.values(companionSkills).flat()) {
  if (!property) continue
  const value = PropertyType.isPerProperty(property) ? 100 * perLevel : perLevel
  skillGains.set(skills[skill].id, new PropertyValue(property, value))
}

/** The pet's bite has a cooldown and a target; all other companion skills are passive. */
const petBite: Partial<SkillTemplateInfo> = {
  ...playerTiming,
  targetType: SkillTarget.enemy,
  cd: 3000,
  behitEffect: HIT_EFFECT,
  distance: 260,
  affectCount: 1,
  isAFKUse: true,
  playAction: true,
}

const companionSkillRows = (Object.keys(companionSkills) as CompanionKind[]).flatMap(kind =>
  companionSkills[kind].map(([skill, text, perLevel], index) => {
    const { id, name } = skills[skill]
    addText(`skillDes${id}`, text)
    const requiredStars = [1, 6, 11].map(star => star + 5 * index)
    return filled(SkillTemplateInfo, {
      templateId: id,
      iconPath: String(id),
      name,
      targetType: SkillTarget.self,
      skillType: companions[kind].type,
      place: index,
      levels: skillLevels(requiredStars, level => [perLevel * level]),
      ...(skill === 'petBite' && petBite),
    })
  }),
)

interface CopySkill {
  cooldownSeconds: number
  /** The damage in percent of the attacker's attack value. */
  damagePercent?: number
  toSelf?: boolean
  targets?: number
  isDefault?: boolean
}

/** A skill that players have only in certain copies. */
function copySkillRow({ id, name }: { id: number; name: string }, text: string, skill: CopySkill) {
  const { cooldownSeconds, damagePercent = 100, toSelf = false, targets = 1, isDefault = false } = skill
  addText(`skillDes${id}`, text)
  return filled(SkillTemplateInfo, {
    ...playerTiming,
    templateId: id,
    iconPath: String(id),
    name,
    targetType: toSelf ? SkillTarget.self : SkillTarget.enemy,
    skillType: CHARACTER_SKILL,
    cd: cooldownSeconds * 1000,
    behitEffect: toSelf ? 0 : HIT_EFFECT,
    isDefault,
    showSkillName: !isDefault,
    distance: 260,
    affectCount: targets,
    sound: toSelf ? 0 : sounds.fanSwing,
    autoSelectTarget: !toSelf,
    isAFKUse: !toSelf,
    playAction: !toSelf,
    levels: skillLevels([1], () => [damagePercent]),
  })
}

const copySkillRows = [
  copySkillRow(skills.heal, '恢复大量生命。', { cooldownSeconds: 30, toSelf: true }),
  copySkillRow(skills.haste, '短时间内移动速度大幅提升。', { cooldownSeconds: 20, toSelf: true }),
  copySkillRow(skills.catchNet, '抛出绳索，捕捉一只小妖。', { cooldownSeconds: 1, isDefault: true }),
  copySkillRow(skills.catchChain, '连续抛出绳索，捕捉同一只小妖。', {
    cooldownSeconds: 6,
    damagePercent: 300,
  }),
  copySkillRow(skills.catchAll, '撒下大网，捕捉周围的小妖。', { cooldownSeconds: 12, targets: 5 }),
]

/** The attack of a monster or a pet, which is not a skill that the player sees. */
const strikeRow = (
  templateId: number,
  name: string,
  distance: number,
  more: Partial<SkillTemplateInfo> = {},
) =>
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
  ...swordsmanSkills,
  ...maidenSkills,
  ...companionSkillRows,
  ...copySkillRows,
  strikeRow(strikes.claw, '撕抓', 120),
  // Farther than players usually attack from: a boss that had to follow one player would come to stand on another.
  strikeRow(strikes.bossSmash, '震山', 280, { isShake: true }),
  strikeRow(strikes.pet, '灵击', 200, playerTiming),
]

export default {
  skillTemplateList: skillRows,
} satisfies Tables
