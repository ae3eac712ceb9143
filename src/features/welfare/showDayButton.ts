import { getText } from '../../data/getText'
import { lightButton } from '../../ui/common/light'
import { QVImageView } from '../../ui/widgets/QVImageView'
import type { QVNode } from '../../ui/widgets/QVNode'

/** Captions and pictures of the button: the gift is free on its day, and costs diamonds later. */
const FREE_BUTTON_LOOK = { captionKey: 'welfareResGetBackView.btn2', frame: 'btn/ui_btn1_2.png' }
const LATE_BUTTON_LOOK = { captionKey: 'WelfareSignView.tip2', frame: 'btn/ui_btn1_1.png' }

/** Shows the button that claims a day's gift, as long as it can be claimed. Only the button of a free gift glows. */
export function showDayButton(
  owner: QVNode,
  button: string,
  { canClaim, isLate }: { canClaim: boolean; isLate: boolean },
) {
  const { captionKey, frame } = isLate ? LATE_BUTTON_LOOK : FREE_BUTTON_LOOK
  owner.reveal(canClaim, button)
  owner.find(button, QVImageView).setFrame(frame)
  owner.setTexts({ [button]: getText(captionKey) })
  lightButton(owner, button, canClaim && !isLate)
}
