import { box, button, panel } from './kit/notation'
import { line, nightGround } from './kit/parts'

// The title stands at (40, 600), the tabs stick out of the right side. Panels fill what lies below the line.
export default panel(
  960,
  640,
  nightGround(960, 640),
  box('', 'board/ui_panelBoard', 0, 4, 912, 632),
  line(456, 566, 840),
  button('closeBtn', 'btn/ui_closeBtn2', 876, 600),
)
