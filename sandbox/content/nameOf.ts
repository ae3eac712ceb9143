import growthItems from './templates/growth/items'
import growthThings from './templates/growth/things'
import playerThings from './templates/player/things'

const itemRows = [playerThings, growthThings, growthItems].flatMap(({ itemTemplateList }) => itemTemplateList)

/** The name of an item, for texts that mention it. Finds only items from the tables above, no equipment of the character. */
export function nameOf(itemId: number) {
  const item = itemRows.find(({ templateId }) => templateId === itemId)
  if (!item) throw new Error(`nobody knows the name of ${itemId}`)
  return item.name
}
