import { box, group, image, label } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'
import { BENCH, BENCH_MIDDLE, cell, workshop } from './kit/workshop'

const PLACES = [1, 2, 3]

// The piece with its gems below it, and the materials for the chosen one.
export default workshop(
  box('', 'board/ui_board3', BENCH_MIDDLE - 120, 494, 240, 44),
  image('', 'flag/ui_strengthFlag', BENCH_MIDDLE - 66, 516),
  label('combatLabel', '', BENCH_MIDDLE - 24, 516, styles.title),
  cell('curEquipCell', BENCH_MIDDLE, 430),
  box('', 'board/ui_innerBoard', BENCH_MIDDLE - 270, 190, 540, 184),
  PLACES.map(place => group(`stonePanel${place}`, BENCH_MIDDLE + (place - 2) * 180 - 41, 262, 82, 82)),
  PLACES.map((place, i) => cell(`materialCell${place}`, BENCH.x + 78 + i * 98, 104)),
  textButton('upBtn', '升   级', BENCH_MIDDLE + 180, 104, 180, 'main'),
)
