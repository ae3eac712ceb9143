import { group, image, imageSlot, label, list, panel, picture } from './kit/notation'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width, height } = PAGE_LAYOUT
/** The x of the first three places. The first is in the middle. */
const podiumX = [width / 2, width / 2 - 218, width / 2 + 218]

export default panel(
  width,
  height,
  imageSlot('bg', width / 2, 354),
  imageSlot('barBg', width / 2, height - 28, { scaleX: 0.8 }),
  label('content1', width / 2, height - 28, styles.text, 'right'),
  label('timeLabel', width / 2 + 12, height - 28, styles.heading),
  label('tipsLabel', width - 30, height - 28, styles.note, 'right'),
  [1, 2, 3].map(place => {
    const x = podiumX[place - 1]!
    return [
      picture(`flag/ui_rankNo${place}`, x - 78, 442),
      group(`playerLayer${place}`, x, 300, 1, 1),
      label(`playerName${place}`, x, 284, styles.text, 'centre', { room: 200 }),
      image(`fightImg${place}`, 'flag/ui_strengthFlag', x - 52, 256, { scale: 0.8 }),
      label(`fightValue${place}`, x - 8, 256, styles.heading),
    ]
  }),
  list('listView', 0, 0, width, 228),
)
