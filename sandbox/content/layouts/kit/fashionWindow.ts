import { background, bar, button, group, imageSlot, label, panel, picture, tiles } from './notation'
import { innerBoard, textButton } from './parts'
import { moneyCorner } from './sidePage'
import { styles } from './styles'

const PICTURE_X = 352
const PROPERTIES_X = 680

/** A list of outfits, and the selected one with its properties and the price of its next star. */
export const fashionWindow = (captionName: string) =>
  panel(
    960,
    640,
    moneyCorner,
    tiles('btnListView__1', 24, 24, 320, 530),
    imageSlot('bg', PICTURE_X + 268, 294, { scale: 0.955 }),
    group('show_panel', PICTURE_X, 150, 334, 330),
    [1, 2, 3, 4, 5].map(star => imageSlot(`starIcon${star}`, PICTURE_X + 167 + (star - 3) * 42, 516)),
    innerBoard(PROPERTIES_X, 130, 208, 417),
    picture('flag/ui_strengthFlag', PROPERTIES_X + 48, 514),
    label('combatLabel', PROPERTIES_X + 84, 514, styles.title),
    [1, 2, 3, 4].map((row, i) => [
      label(`proName${row}`, PROPERTIES_X + 18, 460 - i * 80, styles.note),
      label(`proValue${row}`, PROPERTIES_X + 18, 430 - i * 80, styles.text),
      label(`proPlusValue${row}`, PROPERTIES_X + 190, 430 - i * 80, styles.gain, 'right'),
    ]),
    innerBoard(PICTURE_X, 24, 536, 106),
    background('bar/ui_barBg', PICTURE_X + 24, 66, 212, 20),
    bar('countBar', 'bar/ui_goldBar', PICTURE_X + 130, 76, 200),
    label('moneyLabel', PICTURE_X + 130, 108, styles.text, 'centre'),
    button('addBtn', 'btn/ui_addBtn', PICTURE_X + 280, 76),
    textButton('upBtn', 774, 66, { captionName, width: 170, kind: 'main' }),
  )
