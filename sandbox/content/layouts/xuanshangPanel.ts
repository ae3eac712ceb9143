import { BOSS_FOOTER_HEIGHT } from './kit/bossPage'
import { group, label, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'
import { styles } from './kit/styles'

const { x, y, width, height } = TAB_AREA
const CARD_SPACING = (width + 5) / 3

export default panel(
  960,
  640,
  [1, 2, 3].map(i =>
    group(
      `itemLayer${i}`,
      x + CARD_SPACING * (i - 1),
      y + BOSS_FOOTER_HEIGHT,
      CARD_SPACING - 5,
      height - BOSS_FOOTER_HEIGHT,
    ),
  ),
  label('countLabel', 40, y + BOSS_FOOTER_HEIGHT / 2, styles.text),
)
