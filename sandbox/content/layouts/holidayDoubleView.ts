import { imageSlot, label, paragraph } from './kit/notation'
import { strip, textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  imageSlot('bg', PAGE_MIDDLE, PAGE.y + 212),
  [-1, 1].map((side, i) => [
    strip(PAGE_MIDDLE + side * 155, 186, 290, 40),
    label(`nameLabel${i + 1}`, PAGE_MIDDLE + side * 155, 186, styles.heading, 'centre'),
  ]),
  strip(PAGE_MIDDLE, 130, PAGE.width - 40),
  paragraph('desLabel', PAGE.x + 40, 104, PAGE.width - 80, 40, styles.text, 'centre'),
  textButton('getBtn', PAGE_MIDDLE, 66, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
