import { group, image, label, panel, tiles } from './kit/notation'
import { innerBoard, TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { x: LEFT, y: BOTTOM, height } = TAB_AREA
const TOP = BOTTOM + height
const TRIAL = 406
const DEEDS = { x: LEFT + TRIAL + 12, width: 446 }
const BOXES = 104
const number = { ...styles.text, fontSize: 20 }

export default panel(
  960,
  640,
  // What grows, corner by corner
  image('bg', '', LEFT + TRIAL / 2, TOP - 145),
  image('', 'flag/ui_strengthFlag', 180, 412, { scale: 0.8 }),
  label('fightValue', '', 212, 412, styles.heading),
  image('point_Icon', 'icon/ui_trialMark', 221, 524),
  innerBoard(LEFT, 112, TRIAL, 144),
  [1, 2, 3, 4, 5, 6].map(i => {
    const x = LEFT + 14 + (i > 3 ? 196 : 0)
    const y = 230 - ((i - 1) % 3) * 46
    return [
      label(`atrrName${i}`, '', x, y, styles.note),
      label(`atrrValue${i}`, '', x + 70, y, number),
      label(`plusValue${i}`, '', x + 132, y, { ...styles.gain, fontSize: 20 }),
    ]
  }),
  label('', '历练值：', LEFT + 14, 84, styles.note),
  label('money2Label', '', LEFT + 98, 84, styles.text),
  label('', '每次消耗：', LEFT + 14, 48, styles.note),
  label('numLabel', '', LEFT + 118, 48, styles.text),
  textButton('sendBtn', '提 升', LEFT + TRIAL - 76, 64, 150, 'main'),

  // What is done for it
  label('', '今日活跃度：', DEEDS.x, TOP - 14, styles.note),
  label('currentNum', '', DEEDS.x + 124, TOP - 14, styles.heading),
  group('listView_2', DEEDS.x, TOP - 32 - BOXES, DEEDS.width, BOXES),
  tiles('listView__1', DEEDS.x, BOTTOM, DEEDS.width, height - BOXES - 44),
)
