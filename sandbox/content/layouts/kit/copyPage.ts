import { background, group, type Items, image, imageSlot, label, panel } from './notation'
import { innerBoard, textButton } from './parts'
import { PAGE_LAYOUT } from './sidePage'
import { styles } from './styles'

/** The background of a figure. Its picture is made for larger views, so it is scaled down. */
const FIGURE_GROUND = { scale: 0.6, width: 336, height: 312 }

/**
 * A figure with its name in front of a background, centred at x. On pages with several figures, `suffix` is at the end
 * of the widgets' names.
 */
export function figureStage(suffix: string, x: number): Items {
  const top = PAGE_LAYOUT.height
  return [
    imageSlot(`bg${suffix}`, x, top - FIGURE_GROUND.height / 2, { scale: FIGURE_GROUND.scale }),
    group(`characterLayer${suffix}`, x, top - FIGURE_GROUND.height + 40, 0, 0),
    background('bar/ui_bar17', x - 130, top - 46, 260, 36),
    label(`nameLabel${suffix}`, x, top - 28, styles.heading, 'centre', { room: 240 }),
  ]
}

/** A button that shows either a caption or a price with its icon. */
export function priceButton(
  names: { button: string; caption: string; icon: string },
  x: number,
  y: number,
): Items {
  return [
    textButton(names.button, x, y, { width: 170, kind: 'main' }),
    image(names.icon, 'icon/ui_moneyIcon1', x - 34, y),
    label(names.caption, x + 6, y, styles.heading, 'centre'),
  ]
}

/** The page of a copy: a figure, two explanations and the rewards. `items` are the buttons at the lower right. */
export function explainedCopy(secondHeading: string, ...items: Items) {
  return panel(
    PAGE_LAYOUT.width,
    PAGE_LAYOUT.height,
    figureStage('', 170),
    innerBoard(350, 218, 342, 312),
    label('infoLabel1', 360, 498, styles.heading, 'left', { text: '副本说明' }),
    label('infoLabel2', 360, 372, styles.heading, 'left', { text: secondHeading }),
    innerBoard(0, 0, PAGE_LAYOUT.width, 206),
    group('cellLayer', 20, 62, 364, 82),
    label('timeLabel', 20, 32, styles.note),
    ...items,
  )
}
