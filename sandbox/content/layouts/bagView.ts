import { box, image, label, panel, tiles, within } from './kit/notation'
import { BUTTON_HEIGHT } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [432, 530]
const TAB = 136

// Three bags; where one is empty, a word says so.
export default panel(
  WIDTH,
  HEIGHT,
  [1, 2, 3].map((tab, i) =>
    within(
      box(`tabBtn${tab}`, 'btn/ui_btn1_1', i * (TAB + 12), HEIGHT - BUTTON_HEIGHT, TAB, BUTTON_HEIGHT),
      label(`btnLabel${tab}`, '', TAB / 2, BUTTON_HEIGHT / 2, styles.heading, 'centre'),
    ),
  ),
  image('bg', '', WIDTH / 2, 232),
  label('tipLabel', '', WIDTH / 2, 232, styles.text, 'centre'),
  tiles('cellPanel__1', 13, 4, 406, 456),
)
