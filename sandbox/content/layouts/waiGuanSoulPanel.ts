import { cell, group, image, imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { friendCorner, moneyCorner, PAGE, sideTabs } from './kit/sidePage'
import { styles } from './kit/styles'

const SKY_HEIGHT = 530
const COLUMN_WIDTH = PAGE.width / 4

// A constellation fills the page. The properties of the soul and the price of its next level are over the lower part.
export default panel(
  960,
  640,
  imageSlot('bg', PAGE.x + PAGE.width / 2, PAGE.y + SKY_HEIGHT / 2),
  image('selectImg', 'icon/ui_soulRing', 0, 0, { zorder: 98 }),
  sideTabs,
  moneyCorner,
  friendCorner,
  group(
    'combatView',
    PAGE.x + 8,
    186,
    200,
    40,
    picture('flag/ui_strengthFlag', 44, 20),
    label('combatLabel', 80, 20, styles.title),
  ),
  group(
    'propertyView',
    PAGE.x,
    114,
    PAGE.width,
    66,
    innerBoard(0, 0, PAGE.width, 66),
    [1, 2, 3, 4].map((row, i) => [
      label(`proName${row}`, 16 + i * COLUMN_WIDTH, 46, styles.note),
      label(`proValue${row}`, 78 + i * COLUMN_WIDTH, 46, styles.text),
      label(`proPlusValue${row}`, 78 + i * COLUMN_WIDTH, 20, styles.gain),
    ]),
  ),
  group(
    'materialView',
    PAGE.x,
    PAGE.y,
    PAGE.width,
    88,
    innerBoard(0, 0, PAGE.width, 88),
    cell('materialCell', 136, 44),
    label('materialLabel', 190, 60, styles.text),
    label('countLabel', 190, 28, styles.note, 'left', { room: 172 }),
    textButton('upBtn', 450, 44, { caption: '炼 魂', captionName: 'btnLabel', width: 160, kind: 'main' }),
  ),
)
