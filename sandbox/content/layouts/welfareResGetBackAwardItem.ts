import { image, panel } from './kit/notation'

const CELLS = [1, 2, 3, 4]

export default panel(
  330,
  80,
  CELLS.map(i => image(`cell${i}`, 'cell/ui_cell1', i * 82 - 40, 40, { scale: 0.92 })),
)
