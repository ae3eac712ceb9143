import { background, box, button, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const lowerLeftAnchor = { anchor: [0, 0] } as const

// The client stretches the two bands over the width of the window, and puts the text into the lower one.
export default panel(
  960,
  640,
  box('bg', 'board/ui_alphaBoard', 0, 0, 960, 640, lowerLeftAnchor),
  box('upBg', 'bar/ui_newlyBar1', 0, 552, 960, 88, lowerLeftAnchor),
  box('downBg', 'bar/ui_newlyBar1', 0, 0, 960, 126, lowerLeftAnchor),
  background('bar/ui_newlyBar2', 268, 125, 165, 33),
  label('nameLabel', 350, 142, styles.small, 'centre', { room: 150 }),
  button('jumpBtn', 'icon/ui_jumpBtn', 880, 595),
)
