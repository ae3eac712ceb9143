import { priceButton } from './kit/copyPage'
import { group, imageSlot, label, panel } from './kit/notation'
import { innerBoard } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

/**
 * The number of each half of the page, the number of its price label, and its x. The client swaps the two price labels.
 */
const PAGE_HALVES = [
  ['1', '2', 170],
  ['2', '1', 522],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  PAGE_HALVES.map(([half, price, x]) => [
    imageSlot(`bg${half}`, x, 374),
    innerBoard(x - 170, 0, 340, 206),
    label(`nameLabel${half}`, x, 496, styles.heading, 'centre', { room: 320 }),
    group(`cellLayer${half}`, x - 132, 112, 264, 82),
    label(`timeLabel${half}`, x, 90, styles.note, 'centre'),
    priceButton({ button: `fightBtn${half}`, caption: `btnLabel${price}`, icon: `moneyIcon${price}` }, x, 44),
  ]),
)
