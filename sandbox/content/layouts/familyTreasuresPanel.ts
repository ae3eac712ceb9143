import { button, imageSlot, label, panel } from './kit/notation'
import { largeWindowFrame } from './kit/parts'
import { moneyCorner, pageLayer, sideTabs } from './kit/sidePage'
import { styles } from './kit/styles'

const TABS_MIDDLE_X = 105

export default panel(
  960,
  640,
  largeWindowFrame(),
  label('titleLabel', 40, 600, styles.title),
  moneyCorner,
  button('tipBtn', 'btn/ui_helpBtn', 200, 600),
  sideTabs,
  imageSlot('tips_image', TABS_MIDDLE_X, 196),
  label('tips_1', TABS_MIDDLE_X, 94, styles.note, 'centre'),
  label('time', TABS_MIDDLE_X, 62, styles.heading, 'centre'),
  pageLayer,
)
