import { bar, box, checkBox, group, image, imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT, MIDDLE] = [274, 530, 137]

// A god weapon between its name and its properties. The check box at the upper right equips it.
export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 0, WIDTH, HEIGHT),
  group('bgImg', 4, 185, WIDTH - 8, 238),
  imageSlot('nameImg', 78, 500),
  picture('flag/ui_strengthFlag', 44, 456, { scale: 0.8 }),
  label('combatLabel', 76, 456, styles.heading),
  label('tipsLabel', WIDTH - 34, 452, styles.note, 'centre', { text: '佩戴' }),
  box('checkBoxBtn', 'board/ui_alphaBoard', WIDTH - 70, 440, 70, 90),
  checkBox('checkBox', WIDTH - 34, 494),
  [1, 2, 3, 4, 5].map(star => imageSlot(`starIcon${star}`, MIDDLE + (star - 3) * 40, 206, { zorder: 12 })),
  label('liveImg', 14, 72, styles.note, 'left', { text: '充值任意金额' }),
  label('liveImg2', 14, 34, styles.note, 'left', { text: '即刻苏醒' }),
  label('liveLabel', MIDDLE, 72, styles.note, 'centre', { room: WIDTH - 20 }),
  [1, 2, 3, 4].map((row, i) => [
    label(`proName${row}`, 14, 170 - i * 24, styles.note),
    label(`proValue${row}`, 80, 170 - i * 24, styles.text),
    label(`proPlusValue${row}`, WIDTH - 14, 170 - i * 24, styles.gain, 'right'),
  ]),
  box('barBg', 'bar/ui_barBg', 12, 8, 112, 20),
  bar('countBar', 'bar/ui_goldBar', 68, 18, 100),
  image('moneyIcon', 'icon/ui_godIronIcon', 26, 46),
  label('moneyLabel', 46, 46, styles.note),
  textButton('upBtn', WIDTH - 73, 33, { captionName: 'titleLabel', width: 126, kind: 'main' }),
)
