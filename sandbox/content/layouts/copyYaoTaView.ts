import { background, bar, button, group, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const LEFT = 252
const RIGHT = { x: LEFT + 12, width: PAGE_LAYOUT.width - LEFT - 12 }
const BOXES = [1, 2, 3]
const boxX = (i: number) => RIGHT.x + (RIGHT.width * (i - 0.5)) / BOXES.length

const first = [
  ['infoLabel1', '霸主：', 112],
  ['infoLabel2', '层数：', 80],
  ['infoLabel3', '战力：', 48],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  innerBoard(0, 0, LEFT, PAGE_LAYOUT.height),
  text('妖塔霸主', LEFT / 2, 504, styles.heading, 'centre'),
  imageSlot('roleBg', LEFT / 2, 366, { scale: 0.42 }),
  group('characterLayer', LEFT / 2, 278, 0, 0),
  first.map(([name, tip, y]) => [
    text(tip, 20, y + 108, styles.note),
    label(name, 84, y + 108, styles.small, 'left', { room: 156 }),
  ]),
  text('我的排名：', 20, 96, styles.note),
  label('infoLabel4', 124, 96, styles.small),
  text('最高层数：', 20, 64, styles.note),
  label('infoLabel5', 124, 64, styles.small),

  imageSlot('bg', RIGHT.x + RIGHT.width / 2, 424),
  BOXES.map(i => [
    button(`boxBtn${i}`, 'icon/ui_boxIcon1', boxX(i), 452),
    background('bar/ui_bar17', boxX(i) - 60, 355, 120, 35),
    label(`levelLabel${i}`, boxX(i), 372, styles.text, 'centre'),
  ]),
  background('bar/ui_barBg', RIGHT.x + 20, 334, RIGHT.width - 40, 20),
  bar('LoadingBar_742308', 'bar/ui_goldBar', RIGHT.x + RIGHT.width / 2, 344, RIGHT.width - 52, 0),

  innerBoard(RIGHT.x, 0, RIGHT.width, 306),
  text('下一关：', RIGHT.x + 18, 276, styles.note),
  label('nameLabel', RIGHT.x + 102, 276, styles.heading),
  text('我的战力：', RIGHT.x + 18, 240, styles.note),
  label('fightInfoLabel2', RIGHT.x + 122, 240, styles.text),
  group('cellLayer', RIGHT.x + 18, 128, 364, 82),
  textButton('sweepBtn', RIGHT.x + 120, 58, { caption: '扫 荡', width: 170 }),
  textButton('fightBtn', RIGHT.x + 312, 58, { caption: '挑 战', width: 170, kind: 'main' }),
)
