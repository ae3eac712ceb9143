import { background, button, image, label, panel } from './kit/notation'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const HEIGHT = 66
const MIDDLE = HEIGHT / 2

export default panel(
  PAGE_LAYOUT.width,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, PAGE_LAYOUT.width, HEIGHT),
  image('numIcon', 'icon/ui_leagueJob1', 30, MIDDLE),
  label('playerName', 58, MIDDLE, styles.text, 'left', { room: 130 }),
  label('vipLevel', 192, MIDDLE, styles.small),
  label('playerLevel', 268, MIDDLE, styles.small, 'centre'),
  label('playerDevote', 334, MIDDLE, styles.small, 'centre', { room: 90 }),
  label('playerFight', 440, MIDDLE, styles.small, 'centre', { room: 110 }),
  label('playerState', 548, MIDDLE, styles.small, 'centre'),
  button('handleBtn', 'icon/ui_menuIcon4', 644, MIDDLE, { scale: 0.7 }),
)
