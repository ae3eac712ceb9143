import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { button, imageSlot, label, panel } from './kit/notation'
import { GAP, textButton } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 232

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT, { title: '天宫猎魔' }),
  label('desLabel1', GAP, 174, styles.note),
  label('expLabel', 112, 174, styles.text),
  label('desLabel2', GAP, 142, styles.note),
  button('tipsBtn', 'btn/ui_helpBtn', FOLLOW_WIDTH - 24, 142, { scale: 0.7 }),
  [1, 2].map(i => {
    const x = 44 + (i - 1) * 120
    return [
      imageSlot(`Icon${i}`, x, 98, { scale: 0.9 }),
      label(`countLabel${i}`, x + 34, 98, styles.text, 'left', { text: '0' }),
    ]
  }),
  textButton('duiHuanBtn', FOLLOW_WIDTH / 2, 40, { caption: '兑换奖励', width: 180, kind: 'main' }),
)
