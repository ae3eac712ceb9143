import { ATLAS_CARD, atlasCard } from './kit/atlasPage'
import { group, imageSlot, label } from './kit/notation'
import { styles } from './kit/styles'

const { middle } = ATLAS_CARD

export default atlasCard(
  group('showView', middle - 56, 34, 112, 130),
  imageSlot('nothingImg', middle, 96, { scale: 0.8 }),
  label('hasGotLabel', middle, 20, styles.ink, 'centre', { zorder: 11 }),
)
