import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { button, image, label, panel } from './kit/notation'
import { GAP, textButton } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 232

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, '天宫猎魔', ''),
  label('desLabel1', '', GAP, 174, styles.note),
  label('expLabel', '', 112, 174, styles.text),
  label('desLabel2', '', GAP, 142, styles.note),
  button('tipsBtn', 'btn/ui_helpBtn', FOLLOW_WIDTH - 24, 142, { scale: 0.7 }),
  [1, 2].map(i => {
    const x = 44 + (i - 1) * 120
    return [
      image(`Icon${i}`, '', x, 98, { scale: 0.9 }),
      label(`countLabel${i}`, '0', x + 34, 98, styles.text),
    ]
  }),
  textButton('duiHuanBtn', '兑换奖励', FOLLOW_WIDTH / 2, 40, 180, 'main'),
)
