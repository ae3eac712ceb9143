import { FOLLOW_WIDTH, followBoard, livesColumn, rankColumns, rankList } from './kit/follow'
import { panel } from './kit/notation'

const HEIGHT = 260

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT),
  rankList('rankPanel', HEIGHT),
  rankColumns({ rank: 'myRankLabel', name: 'myNameLabel', value: 'myScoreLabel' }, { y: 20, valueX: 196 }),
  livesColumn('myCountLabel', 20),
)
