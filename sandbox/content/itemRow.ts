import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { filled } from '../../src/net/wire'
import { Currency } from './ids'
import { describe } from './texts/describe'

interface Item {
  /** One of `CategoryType`. It decides what the client does with the item, and into which bag it goes. */
  category: number
  name: string
  /** One of `icons`. */
  icon: number
  /** The text of its tip. */
  about: string
  /** Selects the colour of its name: 0 grey, 1 green, 2 blue, 3 purple, 4 orange, 5 gold, 6 red. */
  quality?: number
  /** In copper, when the player sells it. An item without a price cannot be sold. */
  price?: number
  /** Runs when the player uses the item. */
  use?: TriggerInfo
  /** Whether the player can use several pieces at once. */
  batch?: boolean
  /** Only for experience and copper: how much one piece adds to the sums that the client shows at the end of a copy. */
  worth?: number
  /** Only for gems: the experience that one piece gives to the gems of the equipment. */
  gemExp?: number
  /** Only for items of companions: pairs of a property's id and its value. */
  properties?: readonly (readonly [id: number, value: number])[]
}

/** Makes an item that is not equipment of the character. */
export function itemRow(templateId: number, item: Item) {
  const { category, name, icon, about, quality = 1, price = 0, use, batch = false } = item
  const { worth = 0, gemExp = 0, properties = [[0, gemExp]] } = item
  return filled(ItemTemplateInfo, {
    templateId,
    categoryId: category,
    name,
    iconPath: icon,
    quality,
    propertys: [worth, 0, ...properties.flat()],
    sellPrice: price,
    sellType: Currency.copper,
    triggers: use ? [use] : [],
    canBatchUse: batch,
    descriptionKey: describe(`item${templateId}`, about),
  })
}
