import { bondWindow, partnerPortrait } from './kit/bond'
import { image, imageSlot, label, panel, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [724, 560]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  bondWindow(WIDTH, HEIGHT, '义结金兰', { canClose: false }),
  label('titleTipsLabel', MIDDLE, 470, styles.heading, 'centre'),
  [1, 2, 3].map(place => {
    const x = MIDDLE + 210 * (place - 2)
    return [partnerPortrait(place, x, 374), label(`brotherLabel${place}`, x, 432, styles.note, 'centre')]
  }),
  picture('cell/ui_cell1', 220, 216, { scale: 1.3 }),
  imageSlot('xinWuIcon', 220, 216),
  label('desLabel2', 470, 238, styles.text, 'right'),
  label('fightLabel', 476, 238, styles.text),
  picture('icon/ui_moneyIcon1', 452, 200),
  label('xinWuPriceLabel', 476, 200, styles.heading),
  label('desLabel1', MIDDLE + 10, 122, styles.text, 'right'),
  image('moneyIcon1', 'icon/ui_moneyIcon1', MIDDLE + 30, 122),
  label('jieYiPriceLabel', MIDDLE + 54, 122, styles.heading),
  textButton('sayNoBtn', 230, 62, { width: 180, captionName: 'btnLabel' }),
  textButton('acceptBtn', 494, 62, { width: 180, kind: 'main', captionName: 'btnLabel' }),
)
