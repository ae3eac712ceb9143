import { button, group, image, imageSlot, label, panel } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'
import { vipBar } from './kit/vipBar'

// The client adds the tiles with the products below the VIP bar.
export default panel(
  960,
  640,
  imageSlot('bg', 480, 320),
  imageSlot('bg2', 560, 544),
  innerBoard(300, 496, 530, 96),
  group('vipLayer', 200, 488, 100, 100),
  label('ImageView_781388_Copy0', 320, 562, styles.text, 'left', { text: '再充值' }),
  label('priceLabel', 446, 562, styles.heading, 'centre'),
  image('ImageView_1038081', 'icon/ui_moneyIcon1', 520, 562),
  label('ImageView_781388', 546, 562, styles.text, 'left', { text: '成为' }),
  label('ImageView_781391', 590, 562, styles.text, 'left', { text: 'VIP' }),
  label('vipLabel', 632, 562, styles.heading),
  label('labMaxLevel', 408, 562, styles.heading),
  vipBar(329, 520),
  button('closeBtn', 'btn/ui_closeBtn2', 920, 600),
)
