import { group, image, label, list, panel, tiles } from './kit/notation'
import { innerBoard, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [840, 580]
const [LEFT, BOTTOM] = [250, 62]

const legend = [
  ['icon/ui_serverStateIcon2', '畅通'],
  ['flag/ui_serverStateFlag2', '拥挤'],
  ['icon/ui_serverStateIcon3', '维护'],
] as const

// The grid has this place to itself when an area is shown, and its lower part below the recommended servers.
export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '选择服务器', 'backBtn'),
  innerBoard(24, 24, 210, 484),
  list('btnListView', 34, 32, 190, 468),
  innerBoard(LEFT - 8, 24, 582, 484),
  group('itemPanel1', LEFT, BOTTOM + 320, 280, 80),
  group('itemPanel2', LEFT + 280, BOTTOM + 320, 280, 80),
  label('descLabel', '最近登录', LEFT + 10, BOTTOM + 275, styles.note),
  image('ImageView_754757', 'bar/ui_bar5', LEFT + 330, BOTTOM + 275),
  tiles('serverItemScrollView__1', LEFT, BOTTOM, 560, 400),
  legend.map(([icon, text], i) => [
    image(`stateIcon${i + 1}`, icon, LEFT + 150 + i * 130, 42),
    label(`stateLabel${i + 1}`, text, LEFT + 180 + i * 130, 42, styles.note),
  ]),
)
