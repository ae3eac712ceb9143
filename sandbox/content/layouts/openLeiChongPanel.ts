import {
  background,
  bar,
  box,
  cellRow,
  group,
  image,
  imageSlot,
  label,
  panel,
  picture,
  within,
} from './kit/notation'
import { strip } from './kit/parts'
import { styles } from './kit/styles'

const TIER_NUMBERS = [1, 2, 3]
const MIDDLE_X = 456
const tierX = [176, MIDDLE_X, 736]

// Three prizes, and below them a bar with the progress towards them.
export default panel(
  960,
  640,
  imageSlot('borad', MIDDLE_X, 292),
  label('timeTips', MIDDLE_X, 526, styles.text, 'right'),
  label('timeLabel', MIDDLE_X + 14, 526, styles.heading),
  TIER_NUMBERS.map(tier => {
    const x = tierX[tier - 1]!
    return [
      background('board/ui_innerBoard', x - 130, 168, 260, 338, { opacity: 150 }),
      label(`goodsLabel${tier}`, x, 482, styles.heading, 'centre'),
      group(`layer${tier}`, x - 14, 296, 1, 1),
      cellRow(`cell${tier}`, 3, x, 216, 78, { scale: 0.9 }),
      image(`hadGetFlag${tier}`, 'flag/ui_acceptedFlag', x, 330),
    ]
  }),
  background('bar/ui_barBg', 60, 134, 792, 22),
  bar('countBar', 'bar/ui_goldBar', MIDDLE_X, 145, 780, 0),
  TIER_NUMBERS.map(tier => {
    // The end of the bar when the tier is reached
    const x = 66 + 780 * [0.15, 0.5, 1][tier - 1]!
    return [
      // The client adds a glow at a fixed place in this group.
      group(
        `icon${tier}`,
        Math.min(x, 822) - 17,
        130,
        34,
        30,
        picture(`icon/ui_boxIcon${tier}`, 17, 15, { scale: 0.6 }),
      ),
      picture('bar/ui_bar18', Math.min(x, 822), 112, { scaleX: 1.15 }),
      label(`proValue${tier}`, Math.min(x, 822), 112, styles.note, 'centre'),
    ]
  }),
  strip(340, 62, 600, 44),
  label('content1', 166, 62, styles.text, 'right'),
  label('goldValueLabel', 176, 62, styles.heading),
  label('content2', 320, 62, styles.text),
  label('goodsNameLabel', 420, 62, styles.heading),
  within(
    box('rechargeBtn', 'board/ui_alphaBoard', 640, 32, 218, 66),
    imageSlot('rechargeBtnImg', 109, 34, { scale: 0.88 }),
  ),
)
