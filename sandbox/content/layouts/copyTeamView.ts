import { box, imageSlot, label, panel, text, within } from './kit/notation'
import { questionFrame, textButton } from './kit/parts'
import { styles } from './kit/styles'

/** As large as the copy window, which it has to cover. */
const [WIDTH, HEIGHT] = [960, 634]
/** For the pictures behind the three members, which are 560 by 520. */
const SCALE = 0.52
const PITCH = 300
const places = [1, 2, 3].map(place => ({ place, x: WIDTH / 2 + PITCH * (place - 2) }))

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '组队'),
  places.map(({ place, x }) => [
    imageSlot(`bg${place}`, x, 390, { scale: SCALE }),
    label(`nameLabel${place}`, x, 222, styles.heading, 'centre', { room: 270 }),
    label(`fightLabel${place}`, x, 186, styles.text, 'centre'),
  ]),
  places
    .slice(1)
    .map(({ place, x }) =>
      within(
        box(`inviteLabel${place}`, 'bar/ui_bar17', x - 120, 366, 240, 48),
        text('点击邀请', 120, 24, styles.title, 'centre'),
      ),
    ),
  textButton('cancelBtn', WIDTH / 2 - 120, 84, { caption: '退出队伍', width: 180 }),
  textButton('sureBtn', WIDTH / 2 + 120, 84, { caption: '进入副本', width: 180, kind: 'main' }),
)
