import { columns, eventRow } from './kit/eventPage'

export default eventRow(columns.gods)
