import { background, group, imageSlot, label, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  imageSlot('bg', PAGE_MIDDLE, PAGE.y + 212),
  [1, 2, 3].map(slot => {
    const x = PAGE_MIDDLE + (slot - 2) * 224
    return [
      background('board/ui_innerBoard', x - 110, 116, 220, 316, { opacity: 170 }),
      label(`priceLabel${slot}`, x, 408, styles.heading, 'centre'),
      group(`layer${slot}`, x - 5, 220, 1, 1),
      imageSlot(`pic${slot}`, x, 300, { scale: 0.8 }),
      picture('flag/ui_strengthFlag', x - 64, 144),
      label(`fight${slot}`, x - 30, 144, styles.heading),
    ]
  }),
  textButton('getBtn', PAGE_MIDDLE, 70, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
