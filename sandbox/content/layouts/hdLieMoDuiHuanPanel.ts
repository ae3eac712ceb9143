import { imageSlot, label, panel } from './kit/notation'
import { MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [620, 500]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  imageSlot('titleBg', WIDTH / 2, HEIGHT - 32),
  label('desLabel', MARGIN + 16, 62, styles.note),
  textButton('freshBtn', WIDTH - MARGIN - 96, 62, { caption: '刷 新', width: 160 }),
)
