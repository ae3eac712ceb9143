import { box, imageSlot, label, panel, text, within } from './kit/notation'
import { questionFrame, textButton } from './kit/parts'
import { styles } from './kit/styles'

/** As large as the copy window, which it has to cover. */
const [WIDTH, HEIGHT] = [960, 634]
/** The pictures behind the members are 560 by 520. */
const PICTURE_SCALE = 0.52
const MEMBER_SPACING = 300
const members = [1, 2, 3].map(member => ({ member, x: WIDTH / 2 + MEMBER_SPACING * (member - 2) }))

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '组队'),
  members.map(({ member, x }) => [
    imageSlot(`bg${member}`, x, 390, { scale: PICTURE_SCALE }),
    label(`nameLabel${member}`, x, 222, styles.heading, 'centre', { room: 270 }),
    label(`fightLabel${member}`, x, 186, styles.text, 'centre'),
  ]),
  members
    .slice(1)
    .map(({ member, x }) =>
      within(
        box(`inviteLabel${member}`, 'bar/ui_bar17', x - 120, 366, 240, 48),
        text('点击邀请', 120, 24, styles.title, 'centre'),
      ),
    ),
  textButton('cancelBtn', WIDTH / 2 - 120, 84, { caption: '退出队伍', width: 180 }),
  textButton('sureBtn', WIDTH / 2 + 120, 84, { caption: '进入副本', width: 180, kind: 'main' }),
)
