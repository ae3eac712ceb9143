import { ATLAS_CARD, atlasCard } from './kit/atlasPage'
import { background, bar, box, imageSlot, label, within } from './kit/notation'
import { styles } from './kit/styles'

const { width, middle } = ATLAS_CARD
const BUTTON = { width: 110, height: 50 }

// If the player can afford the next star, a button is shown at the bottom of the card, otherwise his progress.
export default atlasCard(
  // Scaled down, because the figures are as large as on the map.
  box('showView', 'board/ui_alphaBoard', middle - 56, 73, 112, 90, { scale: 0.5 }),
  imageSlot('characterImg', middle, 111, { scale: 0.46 }),
  [1, 2, 3, 4, 5].map(star =>
    imageSlot(`starIcon${star}`, middle + (star - 3) * 27, 158, { scale: 0.62, zorder: 11 }),
  ),
  box('bg1', 'bar/ui_bar17', 0, 52, width, 24, { zorder: 11 }),
  label('upLabel', middle, 64, styles.gain, 'centre', { room: width - 8, zorder: 12 }),
  within(box('barBg', 'board/ui_board3', middle - 67, 3, 134, 56), background('bar/ui_barBg', 6, 7, 122, 20)),
  bar('bar', 'bar/ui_goldBar', middle, 20, 110),
  label('countLabel', middle, 44, styles.text, 'centre'),
  within(
    box('upBtn', 'btn/ui_btn1_2', middle - BUTTON.width / 2, 2, BUTTON.width, BUTTON.height),
    label('titleLabel', BUTTON.width / 2, BUTTON.height / 2, styles.heading, 'centre'),
  ),
)
