import { rankTable, wideColumns } from './kit/rankTable'

export default rankTable(wideColumns)
