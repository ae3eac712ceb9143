import { cellRow, imageSlot, label, text } from './kit/notation'
import { strip, textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  imageSlot('bg', PAGE_MIDDLE, PAGE.y + PAGE.height / 2),
  strip(PAGE_MIDDLE, 382, 460, 44),
  text('三十天里，每天都有好礼相赠', PAGE_MIDDLE, 382, styles.heading, 'centre'),
  text('每日可领', PAGE_MIDDLE, 322, styles.text, 'centre'),
  cellRow('cell', 2, PAGE_MIDDLE, 242, 124),
  strip(PAGE_MIDDLE, 148, 300, 44),
  label('priceLabel1', PAGE_MIDDLE, 148, styles.title, 'centre'),
  textButton('payBtn', PAGE_MIDDLE, 86, { caption: '立即购买', width: 200, kind: 'main' }),
  label('dayLabel', PAGE_MIDDLE, 148, styles.heading, 'centre'),
  textButton('getBtn', PAGE_MIDDLE, 86, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
