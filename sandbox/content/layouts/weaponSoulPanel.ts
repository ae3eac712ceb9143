import { background, imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, line, textButton } from './kit/parts'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

/** The seven properties of the weapon soul: one in the middle, the others around it. */
const PROPERTY_PLACES = [
  [311, 284],
  [311, 449],
  [448, 364],
  [448, 202],
  [311, 117],
  [174, 202],
  [174, 364],
] as const
const [PROPERTIES_X, PROPERTIES_WIDTH] = [560, 328]

export default panel(
  960,
  640,
  moneyCorner,
  imageSlot('bg', 456, 289),
  PROPERTY_PLACES.map(([x, y], i) => [
    picture('cell/ui_cell2', x, y),
    picture(`icon/ui_soulIcon${i + 1}`, x, y),
    label(`proLabel${i + 1}`, x, y - 60, styles.text, 'centre'),
  ]),
  innerBoard(PROPERTIES_X, 36, PROPERTIES_WIDTH, 506),
  picture('flag/ui_strengthFlag', PROPERTIES_X + 80, 508),
  label('combatLabel', PROPERTIES_X + 120, 508, styles.title),
  line(PROPERTIES_X + PROPERTIES_WIDTH / 2, 478, 290),
  PROPERTY_PLACES.map((_, i) => {
    const y = 448 - i * 42
    return [
      label(`proName${i + 1}`, PROPERTIES_X + 22, y, styles.note),
      label(`proValue${i + 1}`, PROPERTIES_X + 196, y, styles.text, 'right'),
      label(`proPlusValue${i + 1}`, PROPERTIES_X + PROPERTIES_WIDTH - 22, y, styles.gain, 'right'),
    ]
  }),
  background('board/ui_board3', PROPERTIES_X + 40, 112, PROPERTIES_WIDTH - 80, 42),
  picture('icon/ui_moneyIcon2', PROPERTIES_X + 66, 133),
  label('moneyLabel', PROPERTIES_X + PROPERTIES_WIDTH / 2 + 16, 133, styles.heading, 'centre'),
  textButton('upBtn', PROPERTIES_X + PROPERTIES_WIDTH / 2, 72, {
    caption: '提   升',
    width: 190,
    kind: 'main',
  }),
)
