import { CategoryType } from '../../src/data/CategoryType'
import type { FashionTemplateInfo } from '../../src/data/templates/FashionTemplateList'
import { equipId, GemKind, gemId, items, pills, soulStoneId } from './ids'
import { atlasCards, fairies } from './templates/growth/fashions'

type BoxContents = readonly (readonly [templateId: number, count: number])[]

const soulStonesOf = (cards: readonly FashionTemplateInfo[]): BoxContents =>
  cards.map(({ templateId }) => [soulStoneId(templateId), 1])

/** A universal pill is a box that contains one pill of its kind for each companion. */
const pillBoxes = Object.values(pills).map(({ universal, ...others }) => [
  universal,
  Object.values(others).map((id): BoxContents[number] => [id, 1]),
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
    [items.rerollStone, 1],
  ],
  [items.gearBox]: [
    [equipId(CategoryType.CLOTH, 3), 1],
    [items.flameSword, 1],
    [items.phoenixFan, 1],
  ],
  [items.goldenBox]: [
    [items.boundDiamond, 50],
    [items.godIron, 3],
    [gemId(GemKind.attack, 2), 1],
    [gemId(GemKind.defence, 2), 1],
  ],
}
