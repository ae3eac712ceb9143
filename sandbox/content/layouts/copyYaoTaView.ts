import { background, bar, button, group, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const BEST_PLAYER_WIDTH = 252
const NEXT_LEVEL_AREA = { x: BEST_PLAYER_WIDTH + 12, width: PAGE_LAYOUT.width - BEST_PLAYER_WIDTH - 12 }
const REWARD_BOX_NUMBERS = [1, 2, 3]
const rewardBoxX = (i: number) =>
  NEXT_LEVEL_AREA.x + (NEXT_LEVEL_AREA.width * (i - 0.5)) / REWARD_BOX_NUMBERS.length

const bestPlayerTexts = [
  ['infoLabel1', '霸主：', 112],
  ['infoLabel2', '层数：', 80],
  ['infoLabel3', '战力：', 48],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  innerBoard(0, 0, BEST_PLAYER_WIDTH, PAGE_LAYOUT.height),
  text('妖塔霸主', BEST_PLAYER_WIDTH / 2, 504, styles.heading, 'centre'),
  imageSlot('roleBg', BEST_PLAYER_WIDTH / 2, 366, { scale: 0.42 }),
  group('characterLayer', BEST_PLAYER_WIDTH / 2, 278, 0, 0),
  bestPlayerTexts.map(([name, tip, y]) => [
    text(tip, 20, y + 108, styles.note),
    label(name, 84, y + 108, styles.small, 'left', { room: 156 }),
  ]),
  text('我的排名：', 20, 96, styles.note),
  label('infoLabel4', 124, 96, styles.small),
  text('最高层数：', 20, 64, styles.note),
  label('infoLabel5', 124, 64, styles.small),

  imageSlot('bg', NEXT_LEVEL_AREA.x + NEXT_LEVEL_AREA.width / 2, 424),
  REWARD_BOX_NUMBERS.map(i => [
    button(`boxBtn${i}`, 'icon/ui_boxIcon1', rewardBoxX(i), 452),
    background('bar/ui_bar17', rewardBoxX(i) - 60, 355, 120, 35),
    label(`levelLabel${i}`, rewardBoxX(i), 372, styles.text, 'centre'),
  ]),
  background('bar/ui_barBg', NEXT_LEVEL_AREA.x + 20, 334, NEXT_LEVEL_AREA.width - 40, 20),
  bar(
    'LoadingBar_742308',
    'bar/ui_goldBar',
    NEXT_LEVEL_AREA.x + NEXT_LEVEL_AREA.width / 2,
    344,
    NEXT_LEVEL_AREA.width - 52,
    0,
  ),

  innerBoard(NEXT_LEVEL_AREA.x, 0, NEXT_LEVEL_AREA.width, 306),
  text('下一关：', NEXT_LEVEL_AREA.x + 18, 276, styles.note),
  label('nameLabel', NEXT_LEVEL_AREA.x + 102, 276, styles.heading),
  text('我的战力：', NEXT_LEVEL_AREA.x + 18, 240, styles.note),
  label('fightInfoLabel2', NEXT_LEVEL_AREA.x + 122, 240, styles.text),
  group('cellLayer', NEXT_LEVEL_AREA.x + 18, 128, 364, 82),
  textButton('sweepBtn', NEXT_LEVEL_AREA.x + 120, 58, { caption: '扫 荡', width: 170 }),
  textButton('fightBtn', NEXT_LEVEL_AREA.x + 312, 58, { caption: '挑 战', width: 170, kind: 'main' }),
)
