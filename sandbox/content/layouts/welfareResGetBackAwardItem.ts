import { cellRow, panel } from './kit/notation'

export default panel(330, 80, cellRow('cell', 4, 165, 40, 82, { scale: 0.92 }))
