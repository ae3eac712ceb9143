import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'

interface Gain {
  readonly templateId: number
  readonly count: number
}

/** Adds up the items that stand for copper and experience, and lists the others. Unknown items are left out. */
export function sumGains(gains: readonly Gain[]) {
  const sum = { copper: 0, exp: 0, goods: [] as Gain[] }
  for (const gain of gains) {
    const template = gameData.allTemplates.itemTemplateList.getItem(gain.templateId)
    if (!template) continue
    const worth = template.propertys[0]! * gain.count
    if (isCopper(template.categoryId)) sum.copper += worth
    else if (template.categoryId === CategoryType.EXP) sum.exp += worth
    else sum.goods.push(gain)
  }
  return sum
}

const isCopper = (category: number) =>
  category === CategoryType.COPPER || category === CategoryType.DIAOLUOCOPPER
