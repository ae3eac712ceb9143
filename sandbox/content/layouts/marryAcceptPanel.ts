import { bondWindow, partnerPortrait } from './kit/bond'
import { image, imageSlot, label, panel, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [724, 540]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  bondWindow(WIDTH, HEIGHT, '', { canClose: false }),
  partnerPortrait(2, 170, 340),
  partnerPortrait(1, 554, 340),
  picture('cell/ui_cell1', MIDDLE, 350, { scale: 1.6 }),
  imageSlot('ringIcon', MIDDLE, 350, { scale: 1.2 }),
  label('desFightLabel', MIDDLE + 36, 256, styles.text, 'right'),
  label('fightLabel', MIDDLE + 44, 256, styles.text),
  picture('icon/ui_moneyIcon1', MIDDLE - 26, 222),
  label('ringNameLabel', MIDDLE, 222, styles.heading),
  label('desLabel1', MIDDLE + 42, 136, styles.text, 'right'),
  image('moneyIcon', 'icon/ui_moneyIcon1', MIDDLE + 62, 136),
  label('priceLabel', MIDDLE + 86, 136, styles.heading),
  textButton('sayNoBtn', 230, 66, { width: 180, captionName: 'btnLabel1' }),
  textButton('acceptBtn', 494, 66, { width: 180, kind: 'main', captionName: 'btnLabel2' }),
)
