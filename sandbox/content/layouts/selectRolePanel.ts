import { button, group, imageSlot, label, panel, text } from './kit/notation'
import { lowerShade } from './kit/parts'
import { styles } from './kit/styles'

/** The x of the column with the roles and the buttons. */
const COLUMN_MIDDLE = 922

// The client puts the three roles at y 256, 128 and 0 in `itemLayer`, and `selectedIcon` at 475, 347 and 219.
export default panel(
  1200,
  640,
  imageSlot('bg', 600, 320),
  imageSlot('playerImg', 470, 330),
  button('backBtn', 'icon/ui_backIcon', 820, 582, { scale: 0.8 }),
  text('选择角色', COLUMN_MIDDLE, 582, styles.title, 'centre'),
  group('itemLayer', COLUMN_MIDDLE - 138, 170, 276, 354),
  imageSlot('selectedIcon', COLUMN_MIDDLE, 475),
  lowerShade(60),
  imageSlot('enterBtn', COLUMN_MIDDLE, 104),
  label('tipsLabel', 600, 22, styles.text, 'centre'),
)
