import { box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  187,
  75,
  box('serverBtn__1', 'board/ui_board7', 4, 4, 179, 67),
  image('stateIcon', 'icon/ui_serverStateIcon2', 26, 37),
  label('serverName', 44, 37, styles.text, 'left', { room: 132 }),
)
