import { button, label } from './kit/notation'
import { textButton } from './kit/parts'
import { narrowColumns, rankRow } from './kit/rankTable'
import { styles } from './kit/styles'

const names = ['playerName', 'riderName', 'starName', 'fightValue']

export default rankRow(
  names,
  narrowColumns,
  button('iconImg', 'icon/ui_infoIcon', 656, 35),
  textButton('upBtn_Copy0', 638, 35, { width: 100, kind: 'main' }),
  label('titleLabel', 638, 35, styles.heading, 'centre', { text: '申请' }),
)
