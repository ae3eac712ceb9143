import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { filled } from '../../src/net/wire'
import { describe } from './texts/describe'

const COPPER = 3

interface ItemOptions {
  quality?: number
  price?: number
  /** Runs when the player uses the item. */
  use?: TriggerInfo
  /** Whether the player can use several pieces at once. */
  batch?: boolean
  propertys?: number[]
}

/** Makes an item that is not equipment. `about` is the text of its tip. */
export function itemRow(
  templateId: number,
  categoryId: number,
  name: string,
  iconPath: number,
  about: string,
  { quality = 1, price = 0, use, batch = false, propertys = [] }: ItemOptions = {},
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
