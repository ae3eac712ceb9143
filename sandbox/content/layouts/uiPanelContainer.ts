import { background, button, panel } from './kit/notation'
import { line, nightGround } from './kit/parts'

// The client adds the title at (40, 600), and tabs on the right side. Panels fill the area below the horizontal line.
export default panel(
  960,
  640,
  nightGround(960, 640),
  background('board/ui_panelBoard', 0, 4, 912, 632),
  line(456, 566, 840),
  button('closeBtn', 'btn/ui_closeBtn2', 876, 600),
)
