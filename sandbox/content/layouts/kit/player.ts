import { type Items, image, label, text } from './notation'
import { styles } from './styles'

/** A player in a row of a list: portrait, name, combat power and VIP level. `middle` is the y of the row's middle. */
export function playerInRow(middle: number, room: number): Items {
  return [
    image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', 48, middle),
    label('nameLabel', 94, middle + 19, styles.text, 'left', { room }),
    text('战', 94, middle - 18, styles.note),
    label('combatLabel', 118, middle - 18, styles.text),
    image('vipImg', 'flag/ui_vipFlag', 220, middle - 18, { scale: 0.75 }),
    label('vipLevelLabel', 242, middle - 18, styles.heading),
  ]
}
