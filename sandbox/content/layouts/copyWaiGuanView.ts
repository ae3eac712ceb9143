import { figureStage } from './kit/copyPage'
import { box, group, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

/** The two bosses of a page: the suffix of their widgets' names, and their middle. */
const BOSSES = [
  ['1', 170],
  ['2', 522],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  BOSSES.map(([boss, x]) => [
    figureStage(boss, x),
    group(`itemLayer${boss}`, x - 132, 126, 264, 82),
    textButton(`fightBtn${boss}`, x, 84, { width: 170, kind: 'main' }),
    label(`btnLabel${boss}`, x, 84, styles.heading, 'centre', { text: '挑 战' }),
    label(`limitLabel${boss}`, x, 84, styles.text, 'centre'),
  ]),
  box('clickLayer', 'board/ui_alphaBoard', 0, 218, PAGE_LAYOUT.width, PAGE_LAYOUT.height - 218),
  label('timeLabel', 10, 24, styles.text),
  group('pageViewLayer', PAGE_LAYOUT.width / 2, 24, 0, 0),
)
