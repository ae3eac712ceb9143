import { background, button, cellRow, group, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

/** Nine bosses in two rows. The second row is shifted by half a column. */
const ITEM = { width: 126, height: 150, spacing: 134 }
const BOSSES_IN_FIRST_ROW = 5
const bossPlace = (i: number) =>
  i < BOSSES_IN_FIRST_ROW
    ? [12 + ITEM.spacing * i, 326]
    : [12 + ITEM.spacing * (i - BOSSES_IN_FIRST_ROW + 0.5), 166]
const FOOTER_HEIGHT = 134

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  imageSlot('bg', PAGE_LAYOUT.width / 2, PAGE_LAYOUT.height - 194),
  background('bar/ui_bar17', 216, 484, 260, 40),
  label('tittleLabel', PAGE_LAYOUT.width / 2, 504, styles.heading, 'centre'),
  Array.from({ length: 9 }, (_, i) => {
    const [x = 0, y = 0] = bossPlace(i)
    return group(`bossItem${i + 1}`, x, y, ITEM.width, ITEM.height)
  }),

  innerBoard(0, 0, PAGE_LAYOUT.width, FOOTER_HEIGHT),
  text('首胜奖励', 18, FOOTER_HEIGHT - 20, styles.note),
  cellRow('cellLayer', 4, 191, 55, 88),
  text('通关奖励', 424, FOOTER_HEIGHT - 20, styles.note, 'centre'),
  button('boxIcon', 'icon/ui_boxIcon4', 424, 56),
  label('numLabel', 588, FOOTER_HEIGHT - 28, styles.text, 'centre'),
  textButton('OKBtn__1', 588, 46, { width: 170, kind: 'main' }),
  textButton('resetBtn__1', 588, 46, { width: 170, kind: 'main' }),
)
