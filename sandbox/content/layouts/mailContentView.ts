import { background, box, button, image, label, panel, paragraph, tiles } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [800, 632]
const MIDDLE = WIDTH / 2

// An open mail over the mail window. The transparent `bg` blocks touches on the window, except on its close button.
export default panel(
  WIDTH,
  HEIGHT,
  box('bg', 'board/ui_alphaBoard', 0, 0, WIDTH, 568),
  background('board/ui_paperBoard', 90, 24, 620, 536),
  label('titleLabel', MIDDLE, 518, { ...styles.ink, fontSize: 28 }, 'centre'),
  paragraph('contentLabel', 132, 222, 535, 265, styles.ink, 'left', { anchor: [0, 1] }),
  tiles('itemLayer', 132, 122, 535, 90, 'horizontal'),
  image('acceptFlag', 'flag/ui_acceptedFlag', MIDDLE, 166),
  textButton('okBtn', MIDDLE, 74, { width: 180, kind: 'main' }),
  button('closeBtn', 'btn/ui_closeBtn2', 700, 550),
)
