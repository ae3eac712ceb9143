import { background, bar, button, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const REWARD_BOX_NUMBERS = [1, 2, 3, 4]
/** The bar ends at the last box. */
const BAR = { x: 30, y: 180, width: 616 }
const rewardBoxX = (i: number) => BAR.x + (BAR.width * i) / REWARD_BOX_NUMBERS.length - 4

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  imageSlot('bg', PAGE_LAYOUT.width / 2, PAGE_LAYOUT.height - 163),
  background('bar/ui_bar17', 126, 480, 440, 36),
  label('delLabel', PAGE_LAYOUT.width / 2, 498, styles.text, 'centre'),
  background('bar/ui_barBg', BAR.x - 6, BAR.y - 10, BAR.width + 12, 20),
  bar('loadingBar', 'bar/ui_jadeBar', BAR.x + BAR.width / 2, BAR.y, BAR.width, 0),
  REWARD_BOX_NUMBERS.map(i => button(`box${i}`, `icon/ui_boxIcon${i}`, rewardBoxX(i), BAR.y + 46)),
  REWARD_BOX_NUMBERS.map(i => label(`rate${i}`, rewardBoxX(i), BAR.y - 34, styles.text, 'centre')),
  innerBoard(0, 0, PAGE_LAYOUT.width, 124),
  label('tipsLabel1', 20, 96, styles.note),
  label('tipsLabel2', 20, 62, styles.note),
  text('拥有仙露：', 20, 26, styles.note),
  label('numLabel', 122, 26, styles.text),
  textButton('upBtn__1', 584, 62, { caption: '浇 水', width: 170, kind: 'main' }),
)
