import { imageSlot, label } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  imageSlot('tipsBg', PAGE_MIDDLE, PAGE.y + 212),
  imageSlot('titleImage', PAGE.x + 190, 384),
  [1, 2, 3, 4].map(i => label(`tips${i}Label`, PAGE.x + 40, 328 - i * 40, styles.text)),
  textButton('awardBtn', PAGE_MIDDLE - 120, 70, { caption: '查看奖励', width: 180 }),
  textButton('goBtn', PAGE_MIDDLE + 120, 70, { caption: '立即前往', width: 180, kind: 'main' }),
)
