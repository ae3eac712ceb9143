import { awardBox, captionsOf, enterButton, eventColumns, eventPage, ownValue } from './kit/eventPage'
import { group, label } from './kit/notation'
import { styles } from './kit/styles'

export default eventPage({
  captions: captionsOf(eventColumns.common, ['Name', 'num', 'shili', 'totalScore']),
  emptyName: 'desLabel',
  winner: (place, x, y) => [
    group(`characterLayer${place}`, x, y + 78, 1, 1),
    label(`nameLabel${place}`, x, y + 46, styles.heading, 'centre', { room: 190 }),
    label(`leader${place}`, x, y + 18, styles.note, 'centre', { room: 190 }),
  ],
  boxes: awardBox,
  foot: [
    ownValue(12, '家族排名：', 'familyLabel'),
    ownValue(230, '家族积分：', 'jifenLabel'),
    enterButton('btnLabel'),
  ],
})
