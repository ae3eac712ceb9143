import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** The pictures of the flags that say what a boss drops. */
export const LootFlag = {
  boxes: 'flag/ui_bossTip3.png',
  treasures: 'flag/ui_bossTip4.png',
  mounts: 'flag/ui_bossTip5.png',
  pets: 'flag/ui_bossTip6.png',
  footprints: 'flag/ui_bossTip7.png',
  wings: 'flag/ui_bossTip8.png',
  equipment: 'flag/ui_bossTip9.png',
} as const

const FLAG_NAMES = ['tipImg1', 'tipImg2', 'tipImg3']

/** Shows up to three flags on the card of a boss. */
export function showLootFlags(card: QVNode, pictures: readonly (string | undefined)[]) {
  FLAG_NAMES.forEach((name, i) => {
    const picture = pictures[i]
    card.reveal(picture !== undefined, name)
    if (picture) card.find(name, QVSprite).setFrame(picture)
  })
}
