import companionItems from './templates/growth/companionItems'
import growthItems from './templates/growth/items'
import playerItems from './templates/player/items'

const itemRows = [playerItems, growthItems, companionItems].flatMap(
  ({ itemTemplateList }) => itemTemplateList,
)

/** The name of an item, for texts that mention it. Finds only items from the tables above, no equipment of the character. */
export function nameOf(itemId: number) {
  const item = itemRows.find(({ templateId }) => templateId === itemId)
  if (!item) throw new Error(`no item has the id ${itemId}`)
  return item.name
}
