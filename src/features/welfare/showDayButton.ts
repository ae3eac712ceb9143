import { getText } from '../../data/getText'
import { lightButton } from '../../ui/common/light'
import { QVImageView } from '../../ui/widgets/QVImageView'
import type { QVNode } from '../../ui/widgets/QVNode'

/** Shows the button that claims a day's gift. After its day a gift costs diamonds, and its button does not glow. */
export function showDayButton(
  owner: QVNode,
  button: string,
  { canClaim, isLate }: { canClaim: boolean; isLate: boolean },
) {
  owner.reveal(canClaim, button)
  owner.find(button, QVImageView).setFrame(isLate ? 'btn/ui_btn1_1.png' : 'btn/ui_btn1_2.png')
  owner.setTexts({ [button]: getText(isLate ? 'WelfareSignView.tip2' : 'welfareResGetBackView.btn2') })
  lightButton(owner, button, canClaim && !isLate)
}
