import { button } from './kit/notation'
import { rankRow, wideColumns } from './kit/rankTable'

const names = ['playerName', 'fightValue1', 'fightValue2', 'fightValue3', 'fightValue4']

export default rankRow(names, wideColumns, button('iconImg', 'icon/ui_infoIcon', 664, 35))
