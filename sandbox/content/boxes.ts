import { CategoryType } from '../../src/data/CategoryType'
import type { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { equipId, gemId, items, pills, soulStone } from './ids'
import { atlasCards, fairies } from './templates/growth/fashions'

type BoxContents = readonly (readonly [templateId: number, count: number])[]

const soulStonesOf = (cards: readonly FashionTemplateInfo[]): BoxContents =>
  cards.map(({ templateId }) => [soulStone(templateId), 1])

/** The last pill of each kind is universal: a box that contains one of each of the others. */
const pillBoxes = Object.values(pills).map(kind => [
  kind.at(-1)!,
  kind.slice(0, -1).map((id): BoxContents[number] => [id, 1]),
])

/** The contents of each box, by its item id. A player gets only the weapon of his own career. */
export const boxes: Readonly<Record<number, BoxContents>> = {
  ...Object.fromEntries(pillBoxes),
  [items.atlasPage]: soulStonesOf(atlasCards),
  [items.fairyCard]: soulStonesOf(fairies),
  [items.woodenBox]: [
    [items.copper, 500],
    [items.healingPotion, 3],
    [items.strengthStone, 2],
  ],
  [items.silverBox]: [
    [items.strengthStone, 8],
    [items.skinStone, 5],
    [items.washStone, 1],
  ],
  [items.gearBox]: [
    [equipId(CategoryType.CLOTH, 3), 1],
    [items.flameSword, 1],
    [items.phoenixFan, 1],
  ],
  [items.goldenBox]: [
    [items.boundDiamond, 50],
    [items.godIron, 3],
    [gemId(1, 2), 1],
    [gemId(4, 2), 1],
  ],
}
