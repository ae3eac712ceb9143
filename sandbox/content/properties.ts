import { PropertyType } from '../../src/data/PropertyType'
import { PropertyValue } from '../../src/data/PropertyValue'

type PropertyName = 'attack' | 'defence' | 'life' | 'critical' | 'toughness' | 'hit' | 'dodge'

const PROPERTY_IDS: Record<PropertyName, number> = {
  attack: PropertyType.PU_GONG,
  defence: PropertyType.PU_FANG,
  life: PropertyType.SHENG_MING,
  critical: PropertyType.BAO_JI,
  toughness: PropertyType.JIAN_REN,
  hit: PropertyType.MING_ZHONG,
  dodge: PropertyType.SHAN_BI,
}

/** A list of properties, in the order in which `values` names them. */
export function properties(values: Partial<Record<PropertyName, number>>) {
  return Object.entries(values).map(
    ([name, value]) => new PropertyValue(PROPERTY_IDS[name as PropertyName], Math.round(value)),
  )
}

/** The combat power of a list of properties. Percent properties add none. */
export function fightOf(list: readonly PropertyValue[]) {
  const counted = list.filter(({ id }) => !PropertyType.isPerProperty(id))
  return counted.reduce((sum, { id, value }) => sum + PropertyType.getFight(id, value), 0)
}
