import { bondWindow, partnerPortrait, pledgeChoice } from './kit/bond'
import { box, button, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [724, 560]
const portraitPlaces = [1, 2, 3].map(place => ({ place, x: WIDTH / 2 + 210 * (place - 2) }))

export default panel(
  WIDTH,
  HEIGHT,
  bondWindow(WIDTH, HEIGHT, '义结金兰', { canClose: true }),
  portraitPlaces.map(({ place, x }) => [
    partnerPortrait(place, x, 420),
    label(`brotherLabel${place}`, x, 476, styles.note, 'centre'),
  ]),
  portraitPlaces.slice(1).map(({ place, x }) => button(`drowDownBtn${place}`, 'btn/ui_addBtn', x + 70, 420)),
  box('selectImg', 'board/ui_board15', 141, 202, 124, 124),
  pledgeChoice('xinWu', 1, 203, 264),
  pledgeChoice('xinWu', 2, 498, 264),
  label('desLabel1', WIDTH / 2 + 28, 114, styles.text, 'right'),
  label('jieYiPriceLabel', WIDTH / 2 + 34, 114, styles.heading),
  textButton('personalPayBtn', 230, 62, { width: 180, captionName: 'btnLabel2' }),
  textButton('AABtn', 494, 62, { width: 180, kind: 'main', captionName: 'btnLabel1' }),
)
