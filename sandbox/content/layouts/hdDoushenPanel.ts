import { background, bar, group, imageSlot, label, panel, within } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

/** Wide enough for the distance at which the two fighters start. */
const [WIDTH, HEIGHT] = [1200, 640]
const FIGHTER_BOARD = { width: 330, height: 96 }
/** The narrowest screen cuts off 120 points on each side. */
const EDGE_DISTANCE = 132
const BAR_WIDTH = 220

/** A fighter's portrait, name and hit points. The right side mirrors the left one. */
function fighter(name: string, x: number, align: 'left' | 'right') {
  const isLeft = align === 'left'
  const at = (distance: number) => (isLeft ? distance : FIGHTER_BOARD.width - distance)
  const middle = at(100 + BAR_WIDTH / 2)
  return within(
    group(name, x, HEIGHT - FIGHTER_BOARD.height - 24, FIGHTER_BOARD.width, FIGHTER_BOARD.height),
    background('board/ui_innerBoard', 0, 0, FIGHTER_BOARD.width, FIGHTER_BOARD.height),
    imageSlot('headIcon', at(48), FIGHTER_BOARD.height / 2),
    label('nameLabel', at(100), 66, styles.heading, align, { room: 150 }),
    label('levelLabel', at(100 + BAR_WIDTH), 66, styles.text, isLeft ? 'right' : 'left'),
    background('bar/ui_barBg', middle - BAR_WIDTH / 2, 20, BAR_WIDTH, 22),
    bar('hpBar', 'bar/ui_bar8', middle, 31, BAR_WIDTH - 12),
  )
}

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', WIDTH / 2, HEIGHT / 2),
  fighter('leftLayer', EDGE_DISTANCE, 'left'),
  fighter('rightLayer', WIDTH - EDGE_DISTANCE - FIGHTER_BOARD.width, 'right'),
  textButton('jumpBtn', WIDTH / 2, 60, { caption: '跳 过', width: 160 }),
)
