import { box, button, image, label, panel } from './kit/notation'
import { SHEET } from './kit/sidePage'
import { styles } from './kit/styles'

const HEIGHT = 66
const MIDDLE = HEIGHT / 2
const valueStyle = { ...styles.text, fontSize: 20 }

export default panel(
  SHEET.width,
  HEIGHT,
  box('', 'board/ui_innerBoard', 0, 0, SHEET.width, HEIGHT),
  image('numIcon', 'icon/ui_leagueJob1', 30, MIDDLE),
  label('playerName', '', 58, MIDDLE, styles.text, 'left', { room: 130 }),
  label('vipLevel', '', 192, MIDDLE, valueStyle),
  label('playerLevel', '', 268, MIDDLE, valueStyle, 'centre'),
  label('playerDevote', '', 334, MIDDLE, valueStyle, 'centre', { room: 90 }),
  label('playerFight', '', 440, MIDDLE, valueStyle, 'centre', { room: 110 }),
  label('playerState', '', 548, MIDDLE, valueStyle, 'centre'),
  button('handleBtn', 'icon/ui_menuIcon4', 644, MIDDLE, { scale: 0.7 }),
)
