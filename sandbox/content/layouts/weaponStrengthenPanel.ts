import { box, image, label } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'
import { BENCH, BENCH_MIDDLE, cell, workshop } from './kit/workshop'

const ROWS = [1, 2, 3, 4]
const MATERIALS = [1, 2, 3]

// The piece now and with its next level, what that adds, and what it costs.
export default workshop(
  box('', 'board/ui_board3', BENCH_MIDDLE - 120, 494, 240, 44),
  image('', 'flag/ui_strengthFlag', BENCH_MIDDLE - 66, 516),
  label('combatLabel', '', BENCH_MIDDLE - 24, 516, styles.title),
  cell('curEquipCell', BENCH_MIDDLE - 130, 430),
  image('', 'btn/ui_rightBtn', BENCH_MIDDLE, 430, { scale: 0.8 }),
  cell('nextEquipCell', BENCH_MIDDLE + 130, 430),
  box('', 'board/ui_innerBoard', BENCH_MIDDLE - 220, 212, 440, 140),
  ROWS.map((row, i) => {
    const y = 366 - i * 56
    return [
      label(`proName${row}`, '', BENCH_MIDDLE - 190, y, styles.note),
      label(`proValue${row}`, '', BENCH_MIDDLE + 30, y, styles.text, 'right'),
      label(`proPlusValue${row}`, '', BENCH_MIDDLE + 180, y, styles.gain, 'right'),
    ]
  }),
  MATERIALS.map((place, i) => {
    const x = BENCH.x + 78 + i * 98
    return [cell(`materialCell${place}`, x, 104), image(`materialLock${place}`, 'icon/ui_lockIcon', x, 104)]
  }),
  image('moneyIcon', 'icon/ui_moneyIcon2', BENCH_MIDDLE + 112, 138),
  label('moneyLabel', '', BENCH_MIDDLE + 140, 138, styles.heading),
  textButton('upBtn', '', BENCH_MIDDLE + 180, 82, 180, 'main', 'titleLabel'),
)
