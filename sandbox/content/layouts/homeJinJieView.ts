import { background, box, cell, image, imageSlot, label, panel, paragraph, text } from './kit/notation'
import { MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [664, 496]
const MIDDLE = WIDTH / 2
const NAMES_Y = 224

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '仙园进阶'),
  imageSlot('bgImg', MIDDLE, 332),
  background('bar/ui_bar22', MARGIN, NAMES_Y - 21, WIDTH - 2 * MARGIN, 42),
  label('nameLabel1', 174, NAMES_Y, styles.heading, 'centre'),
  text('产量', MIDDLE - 8, NAMES_Y, styles.text, 'right'),
  label('upcountLabel', MIDDLE, NAMES_Y, styles.gain),
  label('nameLabel2', 490, NAMES_Y, styles.heading, 'centre'),
  [1, 2, 3].map(i => cell(`materialCell${i}`, MIDDLE + (i - 2) * 120, 152)),
  // The player may have more of these materials in his bags, which do not count here.
  paragraph('', MARGIN, 36, 186, 52, styles.note, 'left', { text: '只计仙园收成\n背包中的不算' }),
  box('jinjieBtn', 'btn/ui_btn1_2', MIDDLE - 110, 32, 220, 60),
  label('btnTitleLabel', MIDDLE, 62, styles.heading, 'centre', { text: '进阶' }),
  image('moneyIcon', 'icon/ui_moneyIcon1', MIDDLE - 82, 62),
  label('countLabel', MIDDLE - 60, 62, styles.heading),
  label('descLabel', 636, 62, styles.note, 'right'),
)
