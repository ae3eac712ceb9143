import { bar, box, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const smallText = { ...styles.text, fontSize: 18 }

// The panel has the size of the cell. The item's progress and property are below the panel.
export default panel(
  82,
  82,
  image('goodsCell', 'cell/ui_cell1', 41, 41),
  imageSlot('iconImg', 41, 41, { scale: 1.2 }),
  box('lockImg', 'board/ui_blackBoard', 5, 5, 72, 72, { opacity: 150 }),
  image('lockIcon', 'icon/ui_lockIcon', 41, 41),
  image('upgradeIcon', 'icon/ui_numTipIcon', 76, 76),
  box('speedBg', 'bar/ui_barBg', -6, -23, 94, 20),
  bar('nextSpeedBar', 'bar/ui_goldBar', 41, -13, 82),
  bar('speedBar', 'bar/ui_jadeBar', 41, -13, 82),
  label('proName', 0, -36, { ...styles.note, fontSize: 18 }),
  label('proValue', 42, -36, smallText),
  label('conditionLabel', 41, -36, smallText, 'centre'),
)
