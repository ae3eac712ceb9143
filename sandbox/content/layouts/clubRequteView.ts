import { button, label, list, panel, text } from './kit/notation'
import { TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { x, y, width } = TAB_AREA
const MIDDLE = x + width / 2
const FOOTER_Y = y + 32
/** The captions above the columns of `clubRequteItem`, and their x. */
const CAPTIONS = [
  ['名次', 44],
  ['家族', 172],
  ['族长', 350],
  ['实力', 504],
  ['人数', 632],
] as const

export default panel(
  960,
  640,
  label('delLabel', MIDDLE, 540, styles.text, 'centre'),
  CAPTIONS.map(([caption, left]) => text(caption, x + left, 506, styles.note, 'centre')),
  list('listLayer', x, 94, width, 396),
  label('tipsLabel1', MIDDLE, 320, styles.heading, 'centre', { text: '正在加载家族列表' }),
  label('tipsLabel2', MIDDLE, 280, styles.text, 'centre', { text: '请稍候…' }),
  textButton('joinBtn__1', x + 90, FOOTER_Y, { width: 170 }),
  button('leftBtn', 'btn/ui_leftBtn', MIDDLE - 90, FOOTER_Y),
  label('progressLabel', MIDDLE, FOOTER_Y, styles.heading, 'centre'),
  button('rightBtn', 'btn/ui_rightBtn', MIDDLE + 90, FOOTER_Y),
  textButton('createBtn__1', x + width - 90, FOOTER_Y, { width: 170, kind: 'main' }),
)
