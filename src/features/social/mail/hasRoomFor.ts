import { facade, gameData } from '../../../core/roots'
import type { MailInfo } from '../MailInfo'

/** Whether the attachments of a mail fit into the bags. Shows a tip if they don't. */
export function hasRoomFor(mail: MailInfo) {
  const hasRoom = gameData.itemInfoList.getHasPos(mail.itemCount)
  if (!hasRoom) facade.tipsManager.quickTip.show('背包空间不足')
  return hasRoom
}
