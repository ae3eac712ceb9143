import { group, image, label, list, panel, text, tiles } from './kit/notation'
import { innerBoard, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [840, 580]
const [LEFT, BOTTOM] = [248, 34]
/** The y of the heading above the servers. */
const HEADING_Y = 480

// The grid of servers fills the area if a region is selected, otherwise the part below the recommended servers.
export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '选择服务器', 'backBtn'),
  innerBoard(24, 24, 210, 484),
  list('btnListView', 34, 32, 190, 468),
  innerBoard(LEFT - 8, 24, 576, 484),
  image('stateIcon1', 'icon/ui_serverStateIcon2', LEFT + 400, HEADING_Y),
  label('stateLabel1', LEFT + 418, HEADING_Y, styles.note, 'left', { text: '畅通' }),
  image('stateIcon2', 'icon/ui_serverStateIcon3', LEFT + 488, HEADING_Y),
  label('stateLabel2', LEFT + 506, HEADING_Y, styles.note, 'left', { text: '维护' }),
  group(
    'itemPanel1',
    LEFT,
    BOTTOM + 330,
    280,
    80,
    text('推荐服务器', 10, HEADING_Y - BOTTOM - 330, styles.note),
  ),
  group('itemPanel2', LEFT + 280, BOTTOM + 330, 280, 80),
  label('descLabel', LEFT + 10, BOTTOM + 282, styles.note, 'left', { text: '最近登录' }),
  image('ImageView_754757', 'bar/ui_bar5', LEFT + 330, BOTTOM + 282),
  tiles('serverItemScrollView__1', LEFT, BOTTOM, 560, 400),
)
