import { bar, box, checkBox, group, image, imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [274, 530]
/** The client puts the halo of the weapon at this x. */
const MIDDLE = 147
const [LEFT, RIGHT] = [MIDDLE - WIDTH / 2, MIDDLE + WIDTH / 2]

// A god weapon between its name and its properties. The check box at the upper right equips it.
export default panel(
  RIGHT,
  HEIGHT,
  innerBoard(LEFT, 0, WIDTH, HEIGHT),
  group('bgImg', LEFT + 4, 185, WIDTH - 8, 238),
  imageSlot('nameImg', LEFT + 78, 500),
  picture('flag/ui_strengthFlag', LEFT + 44, 456, { scale: 0.8 }),
  label('combatLabel', LEFT + 76, 456, styles.heading),
  label('tipsLabel', RIGHT - 34, 452, styles.note, 'centre', { text: '佩戴' }),
  box('checkBoxBtn', 'board/ui_alphaBoard', RIGHT - 70, 440, 70, 90),
  checkBox('checkBox', RIGHT - 34, 494),
  [1, 2, 3, 4, 5].map(star => imageSlot(`starIcon${star}`, MIDDLE + (star - 3) * 40, 206, { zorder: 12 })),
  label('liveImg', LEFT + 14, 72, styles.note, 'left', { text: '充值任意金额' }),
  label('liveImg2', LEFT + 14, 34, styles.note, 'left', { text: '即刻苏醒' }),
  label('liveLabel', MIDDLE, 72, styles.note, 'centre', { room: WIDTH - 20 }),
  [1, 2, 3, 4].map((row, i) => [
    label(`proName${row}`, LEFT + 14, 170 - i * 24, styles.note),
    label(`proValue${row}`, LEFT + 80, 170 - i * 24, styles.text),
    label(`proPlusValue${row}`, RIGHT - 14, 170 - i * 24, styles.gain, 'right'),
  ]),
  box('barBg', 'bar/ui_barBg', LEFT + 12, 8, 112, 20),
  bar('countBar', 'bar/ui_goldBar', LEFT + 68, 18, 100),
  image('moneyIcon', 'icon/ui_godIronIcon', LEFT + 26, 46),
  label('moneyLabel', LEFT + 46, 46, styles.note),
  textButton('upBtn', RIGHT - 73, 33, { captionName: 'titleLabel', width: 126, kind: 'main' }),
)
