import { CategoryType } from '../../src/data/CategoryType'
import type { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { equipId, gemId, items, pills, soulStone } from './ids'
import { atlasCards, fairies } from './templates/growth/fashions'

type Content = readonly (readonly [templateId: number, count: number])[]

const stonesOf = (cards: readonly FashionTemplateInfo[]): Content =>
  cards.map(({ templateId }) => [soulStone(templateId), 1])

/** The last pill of each kind is a box with one of all the others. */
const pillBoxes = Object.values(pills).map(kind => [
  kind.at(-1)!,
  kind.slice(0, -1).map((id): Content[number] => [id, 1]),
])

/** What is in each box: items and how many of them. Nobody finds a weapon of the other career. */
export const boxes: Readonly<Record<number, Content>> = {
  ...Object.fromEntries(pillBoxes),
  [items.atlasPage]: stonesOf(atlasCards),
  [items.fairyCard]: stonesOf(fairies),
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
