import { imageSlot, label, panel, tiles } from './kit/notation'
import { BUTTON_HEIGHT, GAP, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [432, 530]
const TAB_WIDTH = 136

// Tabs for three bags, and the cells of the open bag. `tipLabel` is shown if that bag is empty.
export default panel(
  WIDTH,
  HEIGHT,
  [1, 2, 3].map((tab, i) =>
    textButton(`tabBtn${tab}`, TAB_WIDTH / 2 + i * (TAB_WIDTH + GAP), HEIGHT - BUTTON_HEIGHT / 2, {
      captionName: `btnLabel${tab}`,
      width: TAB_WIDTH,
    }),
  ),
  imageSlot('bg', WIDTH / 2, 232),
  label('tipLabel', WIDTH / 2, 232, styles.text, 'centre'),
  tiles('cellPanel__1', 13, 4, 406, 456),
)
