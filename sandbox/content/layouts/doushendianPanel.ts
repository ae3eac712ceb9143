import { podium } from './kit/eventPage'
import { box, button, group, image, imageSlot, label, panel, picture, scroll, text } from './kit/notation'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width, height } = PAGE_LAYOUT
const CARDS = { y: 144, height: 137 }
const [UPPER_Y, LOWER_Y] = [102, 40]

export default panel(
  width,
  height,
  podium(0, (place, x, y) => [
    group(`characterLayer${place}`, x, y + 78, 1, 1),
    imageSlot(`titleImg${place}`, x, y + 206),
    label(`nameLabel${place}`, x, y + 46, styles.heading, 'centre', { room: 190 }),
    picture('flag/ui_strengthFlag', x - 34, y + 18, { scale: 0.8 }),
    label(`fight_num${place}`, x - 2, y + 18, styles.text),
    box(`detail_${place}`, 'board/ui_alphaBoard', x - 100, y, 200, 236),
  ]),
  scroll('scrollView', 8, CARDS.y, width - 16, CARDS.height, 'horizontal'),
  text('我的排名：', 12, UPPER_Y, styles.note),
  label('familyLabel', 116, UPPER_Y, styles.heading),
  text('挑战次数：', 212, UPPER_Y, styles.note),
  [1, 2, 3, 4, 5].map(i => [
    picture('icon/ui_warIcon1', 296 + i * 40, UPPER_Y, { scale: 0.7, opacity: 50 }),
    image(`time_${i}`, 'icon/ui_warIcon1', 296 + i * 40, UPPER_Y, { scale: 0.7 }),
  ]),
  label('countDownLabel', 212, LOWER_Y, styles.text),
  box('replaceBtn', 'btn/ui_btn1_1', 12, LOWER_Y - 27, 170, 55),
  label('btnLabel', 97, LOWER_Y, styles.heading, 'centre'),
  button('boxIcon', 'icon/ui_boxIcon', width - 58, 78),
  text('排名奖励', width - 58, 28, styles.note, 'centre'),
)
