import { background, box, group, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [216, 250]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  group('imgBg', 0, 0, WIDTH, HEIGHT),
  imageSlot('imgMestry', MIDDLE, 140),
  group('layer', MIDDLE - 12, 92, 1, 1),
  background('board/ui_board3', 4, HEIGHT - 42, WIDTH - 8, 38),
  label('labName', MIDDLE, HEIGHT - 23, styles.text, 'centre', { room: 196 }),
  label('waitLabel', MIDDLE, HEIGHT - 23, styles.text, 'centre'),
  image('imgNoGet', 'flag/ui_notGetFlag', MIDDLE - 52, 180, { scale: 0.8 }),
  group(
    'starView',
    MIDDLE - 75,
    40,
    150,
    30,
    [1, 2, 3, 4, 5].map(star => imageSlot(`start${star}`, star * 30 - 15, 15, { scale: 0.7 })),
  ),
  box('fightBg', 'board/ui_board3', 4, 4, WIDTH - 8, 38),
  label('labFight', 20, 23, styles.note),
  label('combatNum', 92, 23, styles.text),
)
