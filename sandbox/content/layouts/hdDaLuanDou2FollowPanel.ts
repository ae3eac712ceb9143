import { FOLLOW_WIDTH, followBoard, livesColumn, rankColumns, rankList } from './kit/follow'
import { panel } from './kit/notation'

const HEIGHT = 260

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT),
  rankList('rankPanel', HEIGHT),
  rankColumns('myRankLabel', 'myNameLabel', 'myScoreLabel', { y: 20, value: 196 }),
  livesColumn('myCountLabel', 20),
)
