import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'

interface Gain {
  readonly templateId: number
  readonly count: number
}

/**
 * Adds up the items that stand for copper and experience, and lists the others. With `listsCopper`, copper is among the
 * listed items, too, instead of in the sum. Unknown items are left out.
 */
export function sumGains(gains: readonly Gain[], { listsCopper = false } = {}) {
  const sum = { copper: 0, exp: 0, goods: [] as Gain[] }
  for (const gain of gains) {
    const template = gameData.allTemplates.itemTemplateList.getItem(gain.templateId)
    if (!template) continue
    // For copper and experience, the first property is the amount that one item stands for.
    const [amountPerItem = 0] = template.propertys
    const amount = amountPerItem * gain.count
    if (isCopper(template.categoryId) && !listsCopper) sum.copper += amount
    else if (template.categoryId === CategoryType.EXP) sum.exp += amount
    else sum.goods.push(gain)
  }
  return sum
}

const isCopper = (categoryId: number) =>
  categoryId === CategoryType.COPPER || categoryId === CategoryType.DIAOLUOCOPPER
