import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, livesColumn, rankColumns } from './kit/follow'
import { panel } from './kit/notation'

export default panel(
  FOLLOW_WIDTH,
  FOLLOW_ROW_HEIGHT,
  rankColumns({ rank: 'rankLabel', name: 'nameLabel', value: 'scoreLabel' }, { valueX: 196 }),
  livesColumn('countLabel'),
)
