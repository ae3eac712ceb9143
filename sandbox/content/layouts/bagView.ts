import { box, image, label, panel, tiles, within } from './kit/notation'
import { BUTTON_HEIGHT } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [432, 530]
const TAB_WIDTH = 136

// Tabs for three bags, and the cells of the open one. `tipLabel` is shown if it is empty.
export default panel(
  WIDTH,
  HEIGHT,
  [1, 2, 3].map((tab, i) =>
    within(
      box(
        `tabBtn${tab}`,
        'btn/ui_btn1_1',
        i * (TAB_WIDTH + 12),
        HEIGHT - BUTTON_HEIGHT,
        TAB_WIDTH,
        BUTTON_HEIGHT,
      ),
      label(`btnLabel${tab}`, '', TAB_WIDTH / 2, BUTTON_HEIGHT / 2, styles.heading, 'centre'),
    ),
  ),
  image('bg', '', WIDTH / 2, 232),
  label('tipLabel', '', WIDTH / 2, 232, styles.text, 'centre'),
  tiles('cellPanel__1', 13, 4, 406, 456),
)
