import { bar, box, checkBox, image, label, panel, within } from './kit/notation'
import { BUTTON_HEIGHT, innerBoard } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT, MIDDLE] = [274, 530, 137]
const BUTTON_WIDTH = 126

// A god weapon between its name and its properties. The check box at the upper right equips it.
export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 0, WIDTH, HEIGHT),
  image('bgImg', '', MIDDLE, 298, { scaleX: (WIDTH - 8) / 900, scale: 0.5 }),
  image('nameImg', '', 78, 500),
  image('', 'flag/ui_strengthFlag', 44, 456, { scale: 0.8 }),
  label('combatLabel', '', 76, 456, styles.heading),
  label('tipsLabel', '佩戴', WIDTH - 34, 452, styles.note, 'centre'),
  box('checkBoxBtn', 'board/ui_alphaBoard', WIDTH - 70, 440, 70, 90),
  checkBox('checkBox', WIDTH - 34, 494),
  [1, 2, 3, 4, 5].map(star => image(`starIcon${star}`, '', MIDDLE + (star - 3) * 40, 194, { zorder: 12 })),
  label('liveImg', '充值任意金额', 14, 72, styles.note),
  label('liveImg2', '即刻苏醒', 14, 34, styles.note),
  label('liveLabel', '', MIDDLE, 72, styles.note, 'centre', { room: WIDTH - 20 }),
  [1, 2, 3, 4].map((row, i) => [
    label(`proName${row}`, '', 14, 160 - i * 22, styles.note),
    label(`proValue${row}`, '', 80, 160 - i * 22, styles.text),
    label(`proPlusValue${row}`, '', WIDTH - 14, 160 - i * 22, styles.gain, 'right'),
  ]),
  box('barBg', 'bar/ui_barBg', 12, 8, 112, 20),
  bar('countBar', 'bar/ui_goldBar', 68, 18, 100),
  image('moneyIcon', 'icon/ui_godIronIcon', 26, 46),
  label('moneyLabel', '', 46, 46, styles.note),
  within(
    box(
      'upBtn',
      'btn/ui_btn1_2',
      WIDTH - BUTTON_WIDTH - 10,
      33 - BUTTON_HEIGHT / 2,
      BUTTON_WIDTH,
      BUTTON_HEIGHT,
    ),
    label('titleLabel', '', BUTTON_WIDTH / 2, BUTTON_HEIGHT / 2, styles.heading, 'centre'),
  ),
)
