import { eventColumns, eventRow } from './kit/eventPage'

export default eventRow(eventColumns.common)
