import { group, imageSlot, label, panel, picture } from './kit/notation'
import { MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [760, 540]
const PICTURE = { y: 320, height: 236 }
/** The x of the first three places. The first is in the middle. */
const PODIUM_X = [WIDTH / 2, 170, WIDTH - 170]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  imageSlot('backGround', WIDTH / 2, PICTURE.y),
  PODIUM_X.map((x, i) => {
    const place = i + 1
    return [
      group(`characterLayer${place}`, x, 250 - (i > 0 ? 14 : 0), 0, 0),
      picture(`flag/ui_rankNo${place}`, x - 84, 228),
      label(`nameLabel${place}`, x, 176, styles.text, 'centre', { room: 200 }),
      label(`combatImg${place}`, x - 8, 146, styles.note, 'right', { text: '战力' }),
      label(`combatLabel${place}`, x, 146, styles.text),
    ]
  }),
  label('currentNumsLabel', MARGIN, 104, styles.text),
  label('tipsLabel', MARGIN, 52, styles.note, 'left', { room: 520 }),
  textButton('goBtn', WIDTH - MARGIN - 80, 62, { caption: '前 往', width: 160, kind: 'main' }),
)
