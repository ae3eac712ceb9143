import { gemId, items } from './ids'

/** What is in each box: items and how many of them. */
export const boxes: Readonly<Record<number, readonly (readonly [templateId: number, count: number])[]>> = {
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
  [items.goldenBox]: [
    [items.boundDiamond, 50],
    [items.godIron, 3],
    [gemId(1, 2), 1],
    [gemId(4, 2), 1],
  ],
  [items.luckyBag]: [
    [items.diamond, 8],
    [items.soulPill, 2],
  ],
}
