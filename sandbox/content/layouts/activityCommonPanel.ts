import { group, image, imageSlot, label, panel, picture, text, tiles } from './kit/notation'
import { innerBoard, TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { x: LEFT, y: BOTTOM, height } = TAB_AREA
const TOP = BOTTOM + height
const LEVEL_AREA_WIDTH = 406
const ACTIVITIES_AREA = { x: LEFT + LEVEL_AREA_WIDTH + 12, width: 446 }
const REWARD_BOXES_HEIGHT = 104

export default panel(
  960,
  640,
  // The daily activity level, with six properties around a hexagon
  imageSlot('bg', LEFT + LEVEL_AREA_WIDTH / 2, TOP - 145),
  picture('flag/ui_strengthFlag', 180, 412, { scale: 0.8 }),
  label('fightValue', 212, 412, styles.heading),
  image('point_Icon', 'icon/ui_trialMark', 221, 524),
  innerBoard(LEFT, 112, LEVEL_AREA_WIDTH, 144),
  [1, 2, 3, 4, 5, 6].map(i => {
    const x = LEFT + 14 + (i > 3 ? 196 : 0)
    const y = 230 - ((i - 1) % 3) * 46
    return [
      label(`atrrName${i}`, x, y, styles.note),
      label(`atrrValue${i}`, x + 70, y, styles.small),
      label(`plusValue${i}`, x + 132, y, { ...styles.gain, fontSize: 20 }),
    ]
  }),
  text('历练值：', LEFT + 14, 84, styles.note),
  label('money2Label', LEFT + 98, 84, styles.text),
  text('每次消耗：', LEFT + 14, 48, styles.note),
  label('numLabel', LEFT + 118, 48, styles.text),
  textButton('sendBtn', LEFT + LEVEL_AREA_WIDTH - 76, 64, { caption: '提 升', width: 150, kind: 'main' }),

  // The activities that earn points
  text('今日活跃度：', ACTIVITIES_AREA.x, TOP - 14, styles.note),
  label('currentNum', ACTIVITIES_AREA.x + 124, TOP - 14, styles.heading),
  group(
    'listView_2',
    ACTIVITIES_AREA.x,
    TOP - 32 - REWARD_BOXES_HEIGHT,
    ACTIVITIES_AREA.width,
    REWARD_BOXES_HEIGHT,
  ),
  tiles('listView__1', ACTIVITIES_AREA.x, BOTTOM, ACTIVITIES_AREA.width, height - REWARD_BOXES_HEIGHT - 44),
)
