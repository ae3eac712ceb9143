import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { filled } from '../../src/net/wire'
import { describe } from './texts/describe'

const COPPER = 3

interface Thing {
  quality?: number
  price?: number
  /** Using it opens where it is used. */
  use?: TriggerInfo
  batch?: boolean
  propertys?: number[]
}

/** An item that is no equipment, with its icon and what its tip says. */
export function thing(
  templateId: number,
  categoryId: number,
  name: string,
  iconPath: number,
  about: string,
  { quality = 1, price = 0, use, batch = false, propertys = [] }: Thing = {},
) {
  return filled(ItemTemplateInfo, {
    templateId,
    categoryId,
    name,
    iconPath,
    quality,
    propertys,
    sellPrice: price,
    sellType: COPPER,
    triggers: use ? [use] : [],
    canBatchUse: batch,
    descriptionKey: describe(`item${templateId}`, about),
  })
}
