import { getText } from './getText'

/**
 * The properties of a character. Some of them contribute to combat power, each multiplied by its coefficient (`_par`).
 * Percent properties are stored in hundredths of a percent.
 */
export const PropertyType = {
  PU_GONG: 1, // attack
  PU_FANG: 2, // defence
  PVE_HURT: 3, // percent more damage to monsters
  PVP_HURT: 4, // percent more damage to players
  EXP_PER: 5, // percent more experience
  HP_HUIFU: 6, // percent more hit points regenerated
  MOVE_ADD: 7, // percent more speed
  SHENG_MING: 8, // hit points
  BAO_JI: 9, // critical hits
  JIAN_REN: 10, // toughness, which prevents critical hits
  MING_ZHONG: 11, // accuracy
  SHAN_BI: 12, // dodging
  MOVE_SPEED: 19,
  HP_MAX_ADD: 20,
  HURT_PER1: 25, // percent more damage dealt
  HURT_PER2: 26, // percent less damage taken
  SHANG_HAI: 27, // additional damage
  FANG_YU: 28, // absolute defence
  FIXED_HP: 29,
  CHAT_ID: 30,

  // Coefficients: the combat power of one point
  PU_GONG_par: 5,
  PU_FANG_par: 5,
  SHENG_MING_par: 1,
  BAO_JI_par: 20,
  JIAN_REN_par: 20,
  MING_ZHONG_par: 20,
  SHAN_BI_par: 20,
  SHANG_HAI_par: 10,

  /** The properties that count for combat power. */
  propertyIdList: [1, 2, 8, 9, 10, 11, 12, 27] as readonly number[],
  /** The coefficients of `propertyIdList`, in its order. */
  propertyParList: [5, 5, 1, 20, 20, 20, 20, 10] as readonly number[],
  /** The percent properties. */
  perPropertyIdList: [3, 4, 5, 6, 25, 26, 7] as readonly number[],

  /** The name of a property, or its id if it has no name. */
  getNameByType(propertyId: number) {
    return getText(`common.propertyName${propertyId}`) || String(propertyId)
  },

  /** The combat power that an amount of a property is worth. */
  getFight(propertyId: number, value: number) {
    return value * (findCombatPowerCoefficient(propertyId) ?? 0)
  },

  /** The amount of a property that is worth this combat power, rounded down. */
  getProperty(propertyId: number, fight: number) {
    const coefficient = findCombatPowerCoefficient(propertyId)
    return coefficient ? Math.floor(fight / coefficient) : 0
  },

  isPerProperty(propertyId: number) {
    return PropertyType.perPropertyIdList.includes(propertyId)
  },

  /** The coefficient of a property, or undefined if it does not count for combat power. */
  getPropertyPar(propertyId: number) {
    return PropertyType.propertyParList[PropertyType.propertyIdList.indexOf(propertyId)]
  },
} as const

function findCombatPowerCoefficient(propertyId: number) {
  const coefficient = PropertyType.getPropertyPar(propertyId)
  if (coefficient === undefined) console.log(`+++++找不到该属性的战斗力系数+++++${propertyId}`)
  return coefficient
}
