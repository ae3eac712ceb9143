import { columns, rankingPage } from './kit/eventPage'

export default rankingPage(columns.kings)
