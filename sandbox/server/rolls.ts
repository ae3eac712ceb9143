import { CategoryType } from '../../src/data/CategoryType'
import { PropertyType } from '../../src/data/PropertyType'
import { RollPropertyInfo } from '../../src/data/RollPropertyInfo'
import type { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { RolledSlotRecord } from '../../src/features/player/PlayerRecords'
import { filled } from '../../src/net/wire'
import { dice } from '../dice'

const SLOTS = [1, 2, 3, 4, 5]
export const MOST_STARS = 5
const FINEST = 6
/** What a star of a quality gives of each property. */
const ROLLS = [
  [PropertyType.PU_GONG, 2],
  [PropertyType.PU_FANG, 2],
  [PropertyType.SHENG_MING, 20],
  [PropertyType.BAO_JI, 1],
  [PropertyType.JIAN_REN, 1],
  [PropertyType.MING_ZHONG, 1],
  [PropertyType.SHAN_BI, 1],
] as const

/** Some of the five slots of a piece are filled. The same piece has the same properties in every world. */
export function rollProperties({ categoryId, templateId, quality }: ItemTemplateInfo, pieceId: number) {
  if (!CategoryType.isEquip(categoryId)) return []
  const chance = dice(templateId * 1000 + pieceId)
  const pick = (count: number) => Math.floor(chance() * count)
  const empty = [pick(SLOTS.length), pick(SLOTS.length)]
  return SLOTS.filter((_, i) => !empty.includes(i)).map(slot => {
    const [id, worth] = ROLLS[pick(ROLLS.length)]!
    const star = 1 + pick(MOST_STARS)
    const grade = Math.min(FINEST, Math.max(1, quality - 1 + pick(3)))
    const property = filled(RollPropertyInfo, { id, star, quality: grade, value: worth * star * grade })
    return filled(RolledSlotRecord, { slot, property })
  })
}
