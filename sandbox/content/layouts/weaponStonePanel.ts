import { background, cell, group, label, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'
import { WORK_AREA, WORK_AREA_MIDDLE, workshop } from './kit/workshop'

const CELL_NUMBERS = [1, 2, 3]

// A piece of equipment with its gems, and the materials for the selected gem.
export default workshop(
  background('board/ui_board3', WORK_AREA_MIDDLE - 120, 494, 240, 44),
  picture('flag/ui_strengthFlag', WORK_AREA_MIDDLE - 66, 516),
  label('combatLabel', WORK_AREA_MIDDLE - 24, 516, styles.title),
  cell('curEquipCell', WORK_AREA_MIDDLE, 430),
  background('board/ui_innerBoard', WORK_AREA_MIDDLE - 270, 190, 540, 184),
  CELL_NUMBERS.map(place =>
    group(`stonePanel${place}`, WORK_AREA_MIDDLE + (place - 2) * 180 - 41, 262, 82, 82),
  ),
  CELL_NUMBERS.map((place, i) => cell(`materialCell${place}`, WORK_AREA.x + 78 + i * 98, 104)),
  textButton('upBtn', WORK_AREA_MIDDLE + 180, 104, { caption: '升   级', width: 180, kind: 'main' }),
)
