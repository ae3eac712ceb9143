import { image, label, panel, paragraph, picture } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 400]
const INNER_WIDTH = WIDTH - 2 * MARGIN

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '仙位'),
  innerBoard(MARGIN, 122, INNER_WIDTH, 206),
  label('xianWeiLabel', 130, 296, styles.heading, 'centre'),
  picture('btn/ui_rightBtn', 220, 296, { scale: 0.6 }),
  label('xianWeiLabel1', 344, 296, styles.heading, 'centre'),
  [1, 2].map(place => {
    const y = 286 - place * 42
    return [
      label(`condition${place}`, 48, y, styles.text),
      image(`trueFlag${place}`, 'flag/ui_metFlag', WIDTH - 60, y),
    ]
  }),
  label('tipLabel', WIDTH / 2, 146, styles.note, 'centre'),
  paragraph('content', MARGIN, 30, INNER_WIDTH, 80, styles.text),
)
