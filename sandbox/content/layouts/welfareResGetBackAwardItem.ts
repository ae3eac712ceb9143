import { image, panel } from './kit/notation'

export default panel(
  330,
  80,
  [1, 2, 3, 4].map(i => image(`cell${i}`, 'cell/ui_cell1', i * 82 - 40, 40, { scale: 0.92 })),
)
