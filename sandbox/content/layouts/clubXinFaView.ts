import { background, group, image, imageSlot, label, panel, picture, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

/** The size of an icon's group. The client places the selection ring relative to the corner of this group. */
const ICON_SIZE = 66
const COLUMN_X = [122, 346, 570]
const ROW_Y = [378, 222]

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  imageSlot('bg', PAGE_LAYOUT.width / 2, PAGE_LAYOUT.height / 2),
  background('bar/ui_bar17', PAGE_LAYOUT.width / 2 - 130, 482, 260, 36),
  text('心法战力', PAGE_LAYOUT.width / 2 - 8, 500, styles.note, 'right'),
  label('fightValue', PAGE_LAYOUT.width / 2 + 8, 500, styles.title),
  [1, 2, 3, 4, 5, 6].map(i => {
    const x = COLUMN_X[(i - 1) % COLUMN_X.length]!
    const y = ROW_Y[Math.floor((i - 1) / COLUMN_X.length)]!
    return [
      group(
        `item${i}`,
        x - ICON_SIZE / 2,
        y,
        ICON_SIZE,
        ICON_SIZE,
        picture(`icon/ui_xinFaIcon${i}`, ICON_SIZE / 2, ICON_SIZE / 2),
      ),
      background('bar/ui_bar17', x - 90, y - 44, 180, 36),
      label(`atrrName${i}`, x - 12, y - 26, styles.note, 'right'),
      label(`atrrValue${i}`, x - 12, y - 26, styles.text),
      label(`plusValue${i}`, x + 44, y - 26, styles.gain),
    ]
  }),
  image('selectIcon', 'icon/ui_xinFaRing', 0, 0),
  innerBoard(0, 0, PAGE_LAYOUT.width, 124),
  label('tipLabel', 24, 84, styles.note),
  label('gongXianValue', 130, 84, styles.text),
  label('tipLabel1', 24, 42, styles.note),
  label('gongXianValue1', 130, 42, styles.text),
  textButton('OKBtn__1', 584, 62, { width: 170, kind: 'main' }),
)
