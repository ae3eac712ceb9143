import { type Align, bar, box, group, image, label, panel, within } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

/** As wide as the way of the two towards each other. */
const [WIDTH, HEIGHT] = [1200, 640]
const SIDE = { width: 330, height: 96 }
/** What the narrowest screen shows of it. */
const EDGE = 132
const BAR = 220

/** A head with a name beside it, which looks into the middle. */
function side(name: string, x: number, isLeft: boolean) {
  const at = (distance: number) => (isLeft ? distance : SIDE.width - distance)
  const align: Align = isLeft ? 'left' : 'right'
  const middle = at(100 + BAR / 2)
  return within(
    group(name, x, HEIGHT - SIDE.height - 24, SIDE.width, SIDE.height),
    box('', 'board/ui_innerBoard', 0, 0, SIDE.width, SIDE.height),
    image('headIcon', '', at(48), SIDE.height / 2),
    label('nameLabel', '', at(100), 66, styles.heading, align, { room: 150 }),
    label('levelLabel', '', at(100 + BAR), 66, styles.text, isLeft ? 'right' : 'left'),
    box('', 'bar/ui_barBg', middle - BAR / 2, 20, BAR, 22),
    bar('hpBar', 'bar/ui_bar8', middle, 31, BAR - 12),
  )
}

export default panel(
  WIDTH,
  HEIGHT,
  image('bg', '', WIDTH / 2, HEIGHT / 2),
  side('leftLayer', EDGE, true),
  side('rightLayer', WIDTH - EDGE - SIDE.width, false),
  textButton('jumpBtn', '跳 过', WIDTH / 2, 60, 160),
)
