import { background, cell, image, label, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'
import { WORK_AREA, WORK_AREA_MIDDLE, workshop } from './kit/workshop'

// A piece of equipment at its present and at its next level, the properties that it gains, and the price.
export default workshop(
  background('board/ui_board3', WORK_AREA_MIDDLE - 120, 494, 240, 44),
  picture('flag/ui_strengthFlag', WORK_AREA_MIDDLE - 66, 516),
  label('combatLabel', WORK_AREA_MIDDLE - 24, 516, styles.title),
  cell('curEquipCell', WORK_AREA_MIDDLE - 130, 430),
  picture('btn/ui_rightBtn', WORK_AREA_MIDDLE, 430, { scale: 0.8 }),
  cell('nextEquipCell', WORK_AREA_MIDDLE + 130, 430),
  background('board/ui_innerBoard', WORK_AREA_MIDDLE - 220, 212, 440, 140),
  [1, 2, 3, 4].map((row, i) => {
    const y = 366 - i * 56
    return [
      label(`proName${row}`, WORK_AREA_MIDDLE - 190, y, styles.note),
      label(`proValue${row}`, WORK_AREA_MIDDLE + 30, y, styles.text, 'right'),
      label(`proPlusValue${row}`, WORK_AREA_MIDDLE + 180, y, styles.gain, 'right'),
    ]
  }),
  [1, 2, 3].map((place, i) => {
    const x = WORK_AREA.x + 78 + i * 98
    return [cell(`materialCell${place}`, x, 104), image(`materialLock${place}`, 'icon/ui_lockIcon', x, 104)]
  }),
  image('moneyIcon', 'icon/ui_moneyIcon2', WORK_AREA_MIDDLE + 112, 138),
  label('moneyLabel', WORK_AREA_MIDDLE + 140, 138, styles.heading),
  textButton('upBtn', WORK_AREA_MIDDLE + 180, 82, { width: 180, kind: 'main', captionName: 'titleLabel' }),
)
