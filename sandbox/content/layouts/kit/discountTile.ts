import { background, image, label, panel, picture } from './notation'
import { textButton } from './parts'
import { styles } from './styles'

const [WIDTH, HEIGHT] = [340, 200]

/** An item with its reduced price and its old price. */
export const discountTile = (flag: string) =>
  panel(
    WIDTH,
    HEIGHT,
    background('board/ui_innerBoard', 0, 4, WIDTH, HEIGHT - 8),
    image('cell', 'cell/ui_cell1', 62, 126),
    label('nameLabel', 122, 168, styles.text, 'left', { room: 205 }),
    label('cotent1', 122, 132, styles.note),
    label('oriPrice', 190, 132, styles.note),
    picture('bar/ui_bar5', 208, 132, { scaleX: 0.14 }),
    label('cotent2', 122, 98, styles.text),
    label('price', 190, 98, styles.heading),
    picture('icon/ui_moneyIcon1', 262, 98),
    label('limitLabel', 20, 44, styles.note),
    textButton('buyBtn', 256, 42, { width: 140, kind: 'main', captionName: 'btnLabel' }),
    image('flagIcon', flag, 34, 176),
    image('outFlag', 'flag/ui_sellOutFlag', 150, 110),
  )
