import { box, group, image, label, list, panel } from './kit/notation'
import { innerBoard, TAB_AREA, textButton } from './kit/parts'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'
import { vipBar } from './kit/vipBar'

const { x: LEFT, width: WIDTH } = TAB_AREA
const GIFT_HEIGHT = 116

export default panel(
  960,
  640,
  moneyCorner,
  group('iconPanel', 66, 512, 0, 0),
  label('ImageView_739511', 130, 532, styles.text, 'left', { text: '再充值' }),
  label('vipLevel', 262, 532, styles.heading, 'centre'),
  image('moneyIcon', 'icon/ui_moneyIcon1', 336, 532),
  label('ImageView_739513', 360, 532, styles.text, 'left', { text: '成为' }),
  label('ImageView_739517', 404, 532, styles.text, 'left', { text: 'VIP' }),
  label('level', 446, 532, styles.heading),
  label('labMaxLevel', 130, 532, styles.heading),
  vipBar(130, 498),
  textButton('rechargeBtn', 812, 514, { caption: '充值', width: 150, kind: 'main' }),

  label('vipLevel11', 230, 456, styles.heading, 'centre'),
  label('vipLevel21', 640, 456, styles.heading, 'centre'),
  list('itemListView', LEFT + 9, 168, 846, 272),
  group('pageList', LEFT + WIDTH / 2, 154, 0, 0),
  box('clickLayer', 'board/ui_alphaBoard', LEFT, 168, WIDTH, 300),

  innerBoard(LEFT, 24, WIDTH, GIFT_HEIGHT),
  label('vipLevel1', LEFT + 24, 98, styles.heading),
  label('awardNameLabel', LEFT + 24, 58, styles.text, 'left', { room: 200 }),
  [0, 1, 2, 3].map(i => image(`awardCell${i}`, 'cell/ui_cell1', 310 + i * 98, 82)),
  textButton('receiveBrn', 790, 82, { caption: '领 取', width: 150, kind: 'main' }),
)
