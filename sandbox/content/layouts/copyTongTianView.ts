import { background, box, group, image, imageSlot, label, panel, text, within } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const MONSTER_NUMBERS = [1, 2, 3]
const monsterX = (i: number) => (PAGE_LAYOUT.width * (i - 0.5)) / MONSTER_NUMBERS.length

const shops = [
  ['1', '黑市商店', 90],
  ['2', '异域商店', 250],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  imageSlot('bg', PAGE_LAYOUT.width / 2, 385),
  MONSTER_NUMBERS.map(i => [
    image(`mark${i}`, 'ui_redBottom', monsterX(i), 300),
    group(`characterLayer${i}`, monsterX(i), 320, 0, 0),
    imageSlot(`flag${i}`, monsterX(i), 380),
    background('bar/ui_bar17', monsterX(i) - 68, 246, 136, 35),
    label(`levelLabel${i}`, monsterX(i), 263, styles.text, 'centre'),
  ]),
  innerBoard(0, 0, PAGE_LAYOUT.width, 232),
  label('nameLabel', 20, 204, styles.heading),
  group('cellLayer', 20, 98, 364, 82),
  text('仙位难度：', 420, 204, styles.note),
  label('infoLabel4', 524, 204, styles.small),
  text('最高纪录：', 420, 172, styles.note),
  label('infoLabel2', 524, 172, styles.small),
  label('timeLabel', 420, 134, styles.small),
  // While a shop is locked, `limitLabel` says when it opens.
  shops.map(([number, caption, x]) => [
    within(
      box(`shopBtn${number}`, 'btn/ui_btn1_1', x - 72, 34, 144, 55),
      text(caption, 72, 28, styles.heading, 'centre'),
    ),
    label(`limitLabel${number}`, x, 18, styles.note, 'centre'),
  ]),
  textButton('sweepBtn', 470, 62, { caption: '重置', width: 130 }),
  textButton('fightBtn', 610, 62, { caption: '挑 战', width: 130, kind: 'main' }),
)
