import { narrowColumns, rankTable } from './kit/rankTable'

export default rankTable(narrowColumns)
