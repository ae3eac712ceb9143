import { box, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  280,
  80,
  box('serverBtn__1', 'board/ui_board7', 5, 5, 270, 70),
  image('stateIcon', 'icon/ui_serverStateIcon2', 32, 40),
  label('serverName', 54, 40, styles.text, 'left', { room: 200 }),
  imageSlot('stateImg', 240, 58),
)
