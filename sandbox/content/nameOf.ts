import growthItems from './templates/growth/items'
import growthThings from './templates/growth/things'
import playerThings from './templates/player/things'

const things = [playerThings, growthThings, growthItems].flatMap(({ itemTemplateList }) => itemTemplateList)

/** What players call a thing that is used up, for texts that promise it. */
export function nameOf(itemId: number) {
  const thing = things.find(({ templateId }) => templateId === itemId)
  if (!thing) throw new Error(`nobody knows the name of ${itemId}`)
  return thing.name
}
