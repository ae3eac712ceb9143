import { CategoryType } from '../../src/data/CategoryType'
import { PropertyType } from '../../src/data/PropertyType'
import { RollPropertyInfo } from '../../src/data/RollPropertyInfo'
import type { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { RolledSlotRecord } from '../../src/features/player/PlayerRecords'
import { filled } from '../../src/net/wire'
import { seededRandom } from '../seededRandom'

const PROPERTY_SLOTS = [1, 2, 3, 4, 5]
export const MAX_PROPERTY_STARS = 5
const MAX_QUALITY = 6
/** The value of each property that can be rolled, per star and quality level. */
const ROLLABLE_PROPERTIES = [
  [PropertyType.PU_GONG, 2],
  [PropertyType.PU_FANG, 2],
  [PropertyType.SHENG_MING, 20],
  [PropertyType.BAO_JI, 1],
  [PropertyType.JIAN_REN, 1],
  [PropertyType.MING_ZHONG, 1],
  [PropertyType.SHAN_BI, 1],
] as const

/**
 * Fills some of the five slots of a piece of equipment with random properties. They depend on its ids alone, so that
 * they are the same in every world.
 */
export function rollProperties({ categoryId, templateId, quality }: ItemTemplateInfo, pieceId: number) {
  if (!CategoryType.isEquip(categoryId)) return []
  const random = seededRandom(templateId * 1000 + pieceId)
  const rollIndex = (count: number) => Math.floor(random() * count)
  const rollSlot = () => PROPERTY_SLOTS[rollIndex(PROPERTY_SLOTS.length)]
  const emptySlots = [rollSlot(), rollSlot()]
  return PROPERTY_SLOTS.filter(slot => !emptySlots.includes(slot)).map(slot =>
    filled(RolledSlotRecord, { slot, property: rollProperty(quality, rollIndex) }),
  )
}

/** Draws a random property. Its quality differs by at most one from that of the piece. */
function rollProperty(pieceQuality: number, rollIndex: (count: number) => number) {
  const [id, valuePerStar] = ROLLABLE_PROPERTIES[rollIndex(ROLLABLE_PROPERTIES.length)]!
  const star = 1 + rollIndex(MAX_PROPERTY_STARS)
  const difference = rollIndex(3) - 1
  const quality = Math.min(MAX_QUALITY, Math.max(1, pieceQuality + difference))
  return filled(RollPropertyInfo, { id, star, quality, value: valuePerStar * star * quality })
}
