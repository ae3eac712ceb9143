import { bondWindow, partnerPortrait, pledgeChoice } from './kit/bond'
import { box, label, panel, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [724, 560]

export default panel(
  WIDTH,
  HEIGHT,
  bondWindow(WIDTH, HEIGHT, '', { canClose: true }),
  partnerPortrait(1, 190, 412),
  picture('sceneIcon/ui_marryNameIcon2', WIDTH / 2, 412, { scale: 2 }),
  partnerPortrait(2, 505, 412),
  textButton('friendListBtn', 620, 412, { caption: '选择好友', width: 130 }),
  box('selectImg', 'board/ui_board15', 128, 198, 124, 124),
  pledgeChoice('ring', 1, 190, 260),
  pledgeChoice('ring', 2, 505, 260),
  label('desLabel1', WIDTH / 2 + 28, 112, styles.text, 'right'),
  label('priceLabel', WIDTH / 2 + 34, 112, styles.heading),
  textButton('personalPayBtn', 230, 62, { width: 180, captionName: 'btnLabel2' }),
  textButton('AABtn', 494, 62, { width: 180, kind: 'main', captionName: 'btnLabel1' }),
)
