import { box, group, image, label, panel, within } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { SHEET } from './kit/sidePage'
import { styles } from './kit/styles'

const SLOTS = [1, 2, 3]
const slotX = (slot: number) => (SHEET.width * (slot - 0.5)) / SLOTS.length
const valueStyle = { ...styles.text, fontSize: 20 }

const shops = [
  ['1', '黑市商店', 90],
  ['2', '异域商店', 250],
] as const

export default panel(
  SHEET.width,
  SHEET.height,
  image('bg', '', SHEET.width / 2, 385),
  SLOTS.map(slot => [
    image(`mark${slot}`, 'ui_redBottom', slotX(slot), 300),
    group(`characterLayer${slot}`, slotX(slot), 320, 0, 0),
    image(`flag${slot}`, '', slotX(slot), 380),
    box('', 'bar/ui_bar17', slotX(slot) - 68, 246, 136, 35),
    label(`levelLabel${slot}`, '', slotX(slot), 263, styles.text, 'centre'),
  ]),
  innerBoard(0, 0, SHEET.width, 232),
  label('nameLabel', '', 20, 204, styles.heading),
  group('cellLayer', 20, 98, 364, 82),
  label('', '仙位难度：', 420, 204, styles.note),
  label('infoLabel4', '', 524, 204, valueStyle),
  label('', '最高纪录：', 420, 172, styles.note),
  label('infoLabel2', '', 524, 172, valueStyle),
  label('timeLabel', '', 420, 134, valueStyle),
  // While a shop is locked, `limitLabel` says when it opens.
  shops.map(([number, caption, x]) => [
    within(
      box(`shopBtn${number}`, 'btn/ui_btn1_1', x - 72, 34, 144, 55),
      label('', caption, 72, 28, styles.heading, 'centre'),
    ),
    label(`limitLabel${number}`, '', x, 18, { ...styles.note, fontSize: 20 }, 'centre'),
  ]),
  textButton('sweepBtn', '重置', 470, 62, 130),
  textButton('fightBtn', '挑 战', 610, 62, 130, 'main'),
)
