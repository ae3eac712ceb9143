import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, followBoard, rankColumns, rankList } from './kit/follow'
import { background, group, image, label, panel, picture, text, within } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

/** Room for the title, five rows, and the player's own row. */
const HEIGHT = 38 + 5 * FOLLOW_ROW_HEIGHT + 46
/** The board with both clubs, to the right of the target's portrait. */
const TEAMS = { x: 468, y: -26, width: 336, height: 122 }
const ENCOURAGEMENT_KINDS = [1, 2, 3]
/** The x of the encouragement levels for attack, defence and hit points. */
const encouragementX = (i: number) => TEAMS.x + 68 + 50 * i

const teams = [
  { side: 1, flag: 1, y: TEAMS.y + 76 },
  { side: 2, flag: 3, y: TEAMS.y + 48 },
]

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT),
  rankList('rankPanel', HEIGHT),
  rankColumns({ rank: 'myRankLabel', name: 'myNameLabel', value: 'myScoreLabel' }, { y: 20 }),
  within(
    group('teamInfoView', 0, 0, TEAMS.x + TEAMS.width, TEAMS.height),
    background('board/ui_innerBoard', TEAMS.x, TEAMS.y, TEAMS.width, TEAMS.height, { opacity: 215 }),
    ENCOURAGEMENT_KINDS.map(i =>
      picture(`icon/ui_clubWarSkillIcon${i}`, encouragementX(i), TEAMS.y + 104, { scale: 0.42 }),
    ),
    teams.map(({ side, flag, y }) => [
      image(`campFlag${side}`, `flag/ui_campFlag${flag}`, TEAMS.x + 24, y, { scale: 0.6 }),
      label(`scoreLabel${side}`, TEAMS.x + 46, y, styles.heading, 'left', { text: '0' }),
      ENCOURAGEMENT_KINDS.map(i =>
        label(`levelLabel${side}${i}`, encouragementX(i), y, styles.small, 'centre'),
      ),
    ]),
    text('个人', TEAMS.x + 14, TEAMS.y + 19, styles.note),
    ENCOURAGEMENT_KINDS.map(i =>
      label(`myLevelLabel${i}`, encouragementX(i), TEAMS.y + 19, styles.small, 'centre'),
    ),
    textButton('inspireBtn', TEAMS.x + 296, TEAMS.y + 50, {
      width: 72,
      kind: 'main',
      captionName: 'btnLabel',
    }),
  ),
)
