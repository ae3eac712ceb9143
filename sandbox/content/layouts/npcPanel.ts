import { box, button, group, imageSlot, label, panel } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [540, 480]

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', WIDTH / 2, HEIGHT / 2),
  box('board', 'board/ui_alphaBoard', 0, 0, WIDTH, HEIGHT),
  label('nameLabel', 34, HEIGHT - 34, styles.title),
  line(WIDTH / 2, HEIGHT - 60, WIDTH - 48),
  // The origin of the views that the client puts into the window
  group('viewLayer', 34, 77, 472, 330),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 24, HEIGHT - 24, { zorder: 1 }),
)
