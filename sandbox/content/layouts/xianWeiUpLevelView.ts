import { box, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 330]

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('tittleBg', WIDTH / 2, HEIGHT / 2),
  imageSlot('xianWeiIcon', WIDTH / 2, 186),
  label('tittleLabel', WIDTH / 2, 134, styles.text, 'centre', { room: 560 }),
  box('OKBtn_Copy0', 'btn/ui_btn1_2', WIDTH / 2 - 90, 44, 180, 55),
  label('btnLabel', WIDTH / 2, 71, styles.heading, 'centre'),
)
