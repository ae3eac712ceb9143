import { box, image, imageSlot, label, panel, within } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [540, 144]
const TEXTS_X = 130

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('seedImg', 70, 72),
  image('titleImg', 'flag/colorWord_1', 26, 122),
  label('timeLabel', TEXTS_X, 108, styles.text),
  label('mainCropsLabel', TEXTS_X, 72, styles.text, 'left', { room: 222 }),
  label('viceCropsLabel', TEXTS_X, 36, styles.note, 'left', { room: 222 }),
  within(
    box('seedBtn', 'btn/ui_btn1_2', 364, 41, 166, 62),
    label('btnTitleLabel', 83, 31, styles.heading, 'centre'),
    image('moneyIcon', 'icon/ui_moneyIcon1', 142, 31, { scale: 0.85 }),
  ),
  within(box('lineImg', 'board/ui_alphaBoard', 20, HEIGHT - 4, 500, 4), line(250, 2, 500)),
)
