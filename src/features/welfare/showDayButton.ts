import { getText } from '../../data/getText'
import { lightButton } from '../../ui/common/light'
import { QVImageView } from '../../ui/widgets/QVImageView'
import type { QVNode } from '../../ui/widgets/QVNode'

/** The button of a day's gift: today's glows, and one that was missed is paid for. */
export function showDayButton(owner: QVNode, button: string, isOpen: boolean, isLate: boolean) {
  owner.reveal(isOpen, button)
  owner.find(button, QVImageView).setFrame(isLate ? 'btn/ui_btn1_1.png' : 'btn/ui_btn1_2.png')
  owner.setTexts({ [button]: getText(isLate ? 'WelfareSignView.tip2' : 'welfareResGetBackView.btn2') })
  lightButton(owner, button, isOpen && !isLate)
}
