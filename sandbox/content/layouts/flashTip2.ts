import { image, imageSlot, label, panel, text, within } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'
import { tipBoard } from './kit/tip'

// A god weapon with its stars, its properties in two columns, and its combat power.
export default panel(
  352,
  372,
  tipBoard(352, 372),
  label('nameLabel', 176, 338, styles.heading, 'centre'),
  imageSlot('weaponIcon', 176, 248),
  within(
    image('markImg', 'ui_levelBg', 176, 196),
    text('未激活', 39, 13, { ...styles.text, fontSize: 18 }, 'centre'),
  ),
  [1, 2, 3, 4, 5].map(i =>
    image(`starIcon${i}`, 'icon/ui_startIcon0', 176 + (i - 3) * 32, 166, { scale: 0.75 }),
  ),
  line(176, 140, 304),
  [1, 2, 3, 4].map(i => {
    const x = i % 2 === 1 ? 28 : 188
    const y = i <= 2 ? 112 : 82
    return [
      label(`proName${i}`, x, y, { ...styles.note, fontSize: 18 }),
      label(`proValue${i}`, x + 62, y, { ...styles.text, fontSize: 18 }),
    ]
  }),
  label('fightDesLabel', 28, 44, styles.heading),
  label('fightLabel', 100, 44, styles.heading),
)
