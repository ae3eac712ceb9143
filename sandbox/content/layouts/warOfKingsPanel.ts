import { eventColumns, rankingPage } from './kit/eventPage'

export default rankingPage(eventColumns.kings)
