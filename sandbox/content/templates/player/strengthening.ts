import { CategoryType } from '../../../../src/data/CategoryType'
import type { PropertyValue } from '../../../../src/data/PropertyValue'
import { RongluTemplateInfo } from '../../../../src/data/templates/RongluTemplateList'
import { StrengthCostTemplateInfo } from '../../../../src/data/templates/StrengthCostTemplateList'
import { StrengthPropertyTemplateInfo } from '../../../../src/data/templates/StrengthPropertyTemplateList'
import { WuhunTemplateInfo } from '../../../../src/data/templates/WuhunTemplateList'
import { items } from '../../ids'
import { properties } from '../../properties'
import { numbersUpTo, rows, type Tables } from '../../rows'

const MAX_STRENGTHENING_LEVEL = 30

/** Monsters drop enough stones for the first levels. All levels together take about a week. */
const stonesFor = (level: number) => Math.ceil(level / 2 + Math.max(0, level - 10) ** 2 / 3)

const strengthCostRows = rows(
  StrengthCostTemplateInfo,
  numbersUpTo(MAX_STRENGTHENING_LEVEL).map(strengthLevel => ({
    strengthLevel,
    needCopper: Math.round(2 * strengthLevel ** 1.8) * 100,
    items: [[items.strengthStone, stonesFor(strengthLevel)]],
  })),
)

/** The properties that strengthening adds to a piece, by slot and level. */
const strengthGains: [categoryId: number, gains: (level: number) => PropertyValue[]][] = [
  [CategoryType.WEAPON, level => properties({ attack: 8 * level })],
  [CategoryType.RING, level => properties({ attack: 5 * level })],
  [CategoryType.NECKLACK, level => properties({ attack: 5 * level })],
  [CategoryType.AMULET, level => properties({ life: 60 * level })],
  [CategoryType.CLOTH, level => properties({ defence: 8 * level })],
  [CategoryType.CUFF, level => properties({ defence: 5 * level })],
  [CategoryType.CAESTUS, level => properties({ defence: 5 * level })],
  [CategoryType.SHOES, level => properties({ life: 60 * level })],
]

const strengthPropertyRows = rows(
  StrengthPropertyTemplateInfo,
  strengthGains.flatMap(([categoryId, gains]) =>
    numbersUpTo(MAX_STRENGTHENING_LEVEL).map(strengthLevel => ({
      strengthLevel,
      categoryId,
      propertyAdd: gains(strengthLevel),
    })),
  ),
)

/** The weapon soul. Each row says what a level adds and costs, for a range of 70 levels. */
const weaponSoulRows = rows(
  WuhunTemplateInfo,
  numbersUpTo(6).map(range => ({
    level: 70 * range,
    attList: properties({
      attack: 10 * range,
      defence: 8 * range,
      life: 100 * range,
      critical: 2 * range,
      toughness: 2 * range,
      hit: 2 * range,
      dodge: 2 * range,
    }),
    needCopper: 1000 * range,
  })),
)

/** The furnace. Melting an old piece of good quality gives 25 points, so the first levels come quickly. */
const furnaceRows = rows(
  RongluTemplateInfo,
  numbersUpTo(50).map(level => ({
    level,
    exp: 50 * level ** 2,
    attList: properties({ attack: 15 * level, defence: 12 * level, life: 150 * level }),
  })),
)

export default {
  strengthCostTemplateList: strengthCostRows,
  strengthPropertyTemplateList: strengthPropertyRows,
  wuhunTemplateList: weaponSoulRows,
  rongluTemplateList: furnaceRows,
} satisfies Tables
