import { facade, gameData } from '../../../core/roots'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { QVNode } from '../../../ui/widgets/QVNode'
import type { MailInfo } from '../MailInfo'

/** Whether the attachments of a mail fit into the bags. If not, a tip tells the player so. */
export function hasRoomFor(mail: MailInfo) {
  const hasRoom = gameData.itemInfoList.getHasPos(mail.itemCount)
  if (!hasRoom) facade.tipsManager.quickTip.show('背包空间不足')
  return hasRoom
}

/** Claims the attachments of mails. The owner's button is translucent until the server answers. */
export function claimMails(owner: QVNode, ids: number[], button: string) {
  sendOnce(owner, {
    requestId: 'mail attachments',
    send: () => facade.selfDataMessageSender.sendMailAttach(ids),
    button,
  })
}
