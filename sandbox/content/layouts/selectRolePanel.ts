import { button, group, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// The places stand at 256, 128 and 0 in their layer, and the mark at 475, 347 and 219.
export default panel(
  1200,
  640,
  image('bg', '', 600, 320),
  image('playerImg', '', 480, 330),
  group('itemLayer', 784, 170, 276, 354),
  image('selectedIcon', '', 922, 475),
  image('enterBtn', '', 922, 100),
  button('backBtn', 'icon/ui_backIcon', 166, 590),
  label('tipsLabel', '', 600, 24, styles.note, 'centre'),
)
