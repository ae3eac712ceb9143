import { explainedCopy } from './kit/copyPage'
import { text } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

export default explainedCopy(
  '奖励说明',
  text('通关奖励', 20, 174, styles.heading),
  textButton('friendBtn', 590, 138, { caption: '邀请好友', width: 170, kind: 'main' }),
  textButton('teamBtn', 590, 62, { caption: '匹配队友', width: 170 }),
)
