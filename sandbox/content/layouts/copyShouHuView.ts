import { explainedCopy } from './kit/copyPage'
import { label } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

export default explainedCopy(
  '奖励说明',
  label('', '通关奖励', 20, 174, styles.heading),
  textButton('friendBtn', '邀请好友', 590, 138, 170, 'main'),
  textButton('teamBtn', '匹配队友', 590, 62, 170),
)
