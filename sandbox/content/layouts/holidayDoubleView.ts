import { background, imageSlot, label, paragraph } from './kit/notation'
import { strip, textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  imageSlot('bg', PAGE_MIDDLE, PAGE.y + 212),
  [-1, 1].map((side, i) => [
    background('board/ui_blackBoard', PAGE_MIDDLE + side * 155 - 110, 164, 220, 44, { opacity: 150 }),
    label(`nameLabel${i + 1}`, PAGE_MIDDLE + side * 155, 186, styles.heading, 'centre'),
  ]),
  strip(PAGE_MIDDLE, 130, PAGE.width - 40),
  paragraph('desLabel', PAGE.x + 40, 104, PAGE.width - 80, 40, styles.text, 'centre'),
  textButton('getBtn', PAGE_MIDDLE, 66, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
