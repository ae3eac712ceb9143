import type { TriggerInfo } from '../../src/data/TriggerInfo'
import { ItemTemplateInfo } from '../../src/data/templates/ItemTemplateInfo'
import { filled } from '../../src/net/wire'
import { Currency } from './ids'
import { addText } from './texts/descriptions'

interface Item {
  /** One of `CategoryType`. It decides what the client does with the item, and into which bag it goes. */
  category: number
  name: string
  /** One of `icons`. */
  icon: number
  /** The text of the item's tip. */
  about: string
  /** Selects the colour of the item's name: 0 grey, 1 green, 2 blue, 3 purple, 4 orange, 5 gold, 6 red. */
  quality?: number
  /** What a player gets who sells the item, in copper. Rare items without a price can be discarded. */
  price?: number
  /** Runs when the player uses the item. */
  use?: TriggerInfo
  /** Whether the player can use several pieces at once. */
  canBatchUse?: boolean
  /** Only for experience and copper: how much one piece adds to the sums that the client shows at the end of a copy. */
  amountPerItem?: number
  /** Only for gems: the experience that one piece gives to the gems of the equipment. */
  gemExp?: number
  /** Only for items of companions: pairs of a property's id and its value. */
  properties?: readonly (readonly [id: number, value: number])[]
}

/** Items up to this quality leave the bag without a question. */
const MAX_UNCONFIRMED_QUALITY = 2
/** The client refuses to sell or discard an item whose price is in no kind of money. */
const KEPT = 0

/** Makes an item that is not equipment of the character. */
export function itemRow(templateId: number, item: Item) {
  // The client reads the experience of a gem where other items have the value of their first property.
  const properties = item.properties ?? [[0, item.gemExp ?? 0]]
  const { quality = 1, price = 0 } = item
  // A tap beside the button that uses the item would throw the whole stack away.
  const wouldBeLostUnasked = price === 0 && quality <= MAX_UNCONFIRMED_QUALITY
  return filled(ItemTemplateInfo, {
    templateId,
    categoryId: item.category,
    name: item.name,
    iconPath: item.icon,
    quality,
    propertys: [item.amountPerItem ?? 0, 0, ...properties.flat()],
    sellPrice: price,
    sellType: wouldBeLostUnasked ? KEPT : Currency.copper,
    triggers: item.use ? [item.use] : [],
    canBatchUse: item.canBatchUse ?? false,
    descriptionKey: addText(`item${templateId}`, item.about),
  })
}
