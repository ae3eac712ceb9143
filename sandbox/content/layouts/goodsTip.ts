import { box, button, group, label, panel } from './kit/notation'
import { styles } from './kit/styles'
import { tipBoard, tipHead } from './kit/tip'

// For equipment of companions the client adds texts beside the type, and between the head and the buttons.
export default panel(
  376,
  410,
  tipBoard(376, 410, 'bg1'),
  tipHead(376, 410, 'typeLabel'),
  group('InfoLayer', 28, 255, 0, 0),
  box('tipBtn1', 'btn/ui_btn1_2', 32, 24, 146, 52),
  label('btnLabel1', 105, 50, styles.heading, 'centre'),
  box('tipBtn2', 'btn/ui_btn1_1', 198, 24, 146, 52),
  label('btnLabel2', 271, 50, styles.heading, 'centre'),
  button('closeBtn', 'btn/ui_closeBtn2', 360, 394),
)
