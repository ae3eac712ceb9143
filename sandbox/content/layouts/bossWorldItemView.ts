import { background, group, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [287, 240]
const MIDDLE_X = 142

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', MIDDLE_X, HEIGHT / 2),
  group('characterLayer', MIDDLE_X, 76, 0, 0),
  background('bar/ui_bar17', 56, HEIGHT - 38, 180, 36),
  label('nameLabel', 146, HEIGHT - 20, styles.heading, 'centre', { room: 164 }),
  imageSlot('levelBg', 34, HEIGHT - 34, { scale: 0.9 }),
  label('levelLabel', 34, HEIGHT - 34, styles.heading, 'centre'),
  [1, 2, 3].map(i => imageSlot(`tipImg${i}`, 238, HEIGHT - 36 - 38 * i, { scale: 0.9 })),
  image('hasChallengeFlag', 'flag/ui_killedFlag', MIDDLE_X, 110, { zorder: 12 }),
  background('bar/ui_bar17', 52, 2, 180, 36),
  label('tipsLabel', MIDDLE_X, 20, styles.text, 'centre'),
)
