import { FOLLOW_ROW_HEIGHT, FOLLOW_WIDTH, rankColumns } from './kit/follow'
import { panel } from './kit/notation'

/** Leaves room for damage like "2828.6万". */
const DAMAGE_OPTIONS = { valueRoom: 88 }

export default panel(
  FOLLOW_WIDTH,
  FOLLOW_ROW_HEIGHT,
  rankColumns({ rank: 'rank_label', name: 'name_label', value: 'attack_label' }, DAMAGE_OPTIONS),
)
