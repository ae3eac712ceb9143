import {
  background,
  box,
  button,
  cellRow,
  image,
  imageSlot,
  label,
  panel,
  text,
  within,
} from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [840, 560]
const MIDDLE = WIDTH / 2

// The recharge tiers on the left, the rewards of the selected tier beside them.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('bg1', MIDDLE, HEIGHT / 2),
  text('每日首充豪礼', MIDDLE, 510, { ...styles.title, fontSize: 36 }, 'centre'),
  [1, 2, 3, 4].map(i => [
    textButton(`tabBtn${i}`, 146, 440 - (i - 1) * 80, { width: 210, captionName: `btnLabel${i}` }),
    image(`popIcon${i}`, 'icon/ui_numTipIcon', 244, 462 - (i - 1) * 80),
  ]),
  innerBoard(270, 144, 530, 324),
  imageSlot('bg2', 376, 358, { scale: 0.9 }),
  label('itemNameLabel', 610, 404, { ...styles.heading, fontSize: 30 }, 'centre', { room: 340 }),
  text('等多件好礼，今日即可领取', 610, 350, styles.text, 'centre'),
  image('ImageView_1197143', 'flag/ui_onlyFlag', 760, 440),
  cellRow('cell', 5, 540, 206, 98),
  imageSlot('bg3', 300, 78, { scaleX: 0.94 }),
  background('board/ui_board3', 62, 52, 476, 52),
  text('今日再充', 194, 78, styles.text, 'centre'),
  label('moneyLabel', 296, 78, { ...styles.title, fontSize: 34 }, 'centre'),
  text('元即可领取', 396, 78, styles.text, 'centre'),
  within(
    box('rechargeBtn', 'board/ui_alphaBoard', 566, 45, 218, 66),
    imageSlot('rechargeBtnImg', 109, 33),
    imageSlot('rechargeBtnImg2', 109, 33),
  ),
  image('hasGotFlag', 'flag/ui_acceptedFlag', 675, 78),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 20, HEIGHT - 20),
)
