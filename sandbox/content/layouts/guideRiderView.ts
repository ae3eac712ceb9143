import { imageSlot, panel, picture, text } from './kit/notation'
import { styles } from './kit/styles'

/** The text is below the hand, whose fingertip is at the origin. */
const WORDS_Y = -165

// The panel has no size: its origin is the middle of the window.
export default panel(
  0,
  0,
  picture('bar/ui_bar22', 0, WORDS_Y, { scale: 1.85 }),
  imageSlot('arrow', 0, 0),
  text('向上滑动上坐骑', 0, WORDS_Y, { ...styles.title, fontSize: 26 }, 'centre'),
)
