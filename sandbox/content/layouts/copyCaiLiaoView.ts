import { explainedCopy, priceButton } from './kit/copyPage'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default explainedCopy(
  '次数说明',
  label('awardLabel', 20, 174, styles.heading),
  priceButton({ button: 'fightBtn', caption: 'btnLabel', icon: 'moneyIcon' }, 600, 100),
)
