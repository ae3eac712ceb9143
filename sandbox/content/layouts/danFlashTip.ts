import { ColorType } from '../../../src/data/ColorType'
import { image, label, panel, paragraph } from './kit/notation'
import { styles } from './kit/styles'
import { tipBoard, tipHead } from './kit/tip'

const property = (i: number, y: number) => [
  label(`proName${i}`, 32, y, styles.note),
  label(`proValue${i}`, 120, y, styles.text),
]

export default panel(
  352,
  372,
  tipBoard(352, 372),
  tipHead(352, 372, 'countNameLabel'),
  label('countLabel', 212, 298, { ...styles.text, fontSize: 18 }),
  property(1, 228),
  property(2, 196),
  label('fightLabel', 32, 152, { ...styles.text, color: ColorType.orange }),
  label('plusFightLabel', 200, 152, { ...styles.text, color: ColorType.green }),
  image('line2', 'bar/ui_bar5', 176, 122, { scaleX: 304 / 420 }),
  paragraph('tipsLabel', 32, 36, 288, 66, styles.small),
)
