import { background, box, group, image, imageSlot, label, panel, picture } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [420, 530]
const MIDDLE = WIDTH / 2

/** An equipment slot. There are four on each side, with the weapon at the upper left. */
const equipmentSlot = (i: number) => {
  const x = i < 4 ? 49 : WIDTH - 49
  return image(`cell${i + 1}`, 'cell/ui_cell1', x, 438 - (i % 4) * 90)
}

/**
 * A god weapon. `markImg` shows whether the player can activate the weapon or has equipped it. For other players the
 * stars are shown instead.
 */
const godWeapon = (kind: number) => {
  const x = MIDDLE + (kind - 2) * 136
  return [
    box(`weaponBtn${kind}`, 'board/ui_innerBoard', x - 64, 6, 128, 88),
    imageSlot(`weaponIcon${kind}`, x, 54, { scale: 0.72 }),
    [1, 2, 3, 4, 5].map(star =>
      imageSlot(`starIcon${kind}${star}`, x + (star - 3) * 22, 20, { scale: 0.55 }),
    ),
    imageSlot(`markImg${kind}`, x, 20),
    image(`tipImg${kind}`, 'icon/ui_numTipIcon', x + 54, 84),
  ]
}

// The character, with the name above and the combat power below.
export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', MIDDLE, HEIGHT / 2),
  group('characterLayer', MIDDLE, 170, 1, 1),
  label('vipLabel', 14, 506, styles.heading),
  label('nameLabel', MIDDLE, 506, styles.heading, 'centre', { room: 226 }),
  label('xianWeiLabel', MIDDLE, 470, styles.text, 'centre'),
  image('tipImg', 'icon/ui_infoIcon', MIDDLE, 470),
  box('renameBtn', 'board/ui_alphaBoard', WIDTH - 74, 476, 66, 54),
  image('renameIcon', 'btn/ui_renameBtn', WIDTH - 41, 505),
  Array.from({ length: 8 }, (_, i) => equipmentSlot(i)),
  background('board/ui_board3', MIDDLE - 116, 104, 232, 40),
  picture('flag/ui_strengthFlag', MIDDLE - 80, 124),
  label('fightLabel', MIDDLE - 44, 124, styles.title, 'left', { room: 152 }),
  [1, 2, 3].map(godWeapon),
)
