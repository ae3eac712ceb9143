import companionItems from './templates/growth/companionItems'
import growthItems from './templates/growth/items'
import playerItems from './templates/player/items'

const itemRows = [playerItems, growthItems, companionItems].flatMap(
  ({ itemTemplateList }) => itemTemplateList,
)

/** The name of an item for a text. Equipment of the character and items of other features are not found. */
export function itemName(itemId: number) {
  const item = itemRows.find(({ templateId }) => templateId === itemId)
  if (!item) throw new Error(`no item has the id ${itemId}`)
  return item.name
}
