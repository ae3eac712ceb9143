import { facade, gameData } from '../../../core/roots'
import type { MailInfo } from '../MailInfo'

/** Whether the bags can take what lies in a letter. The player is told if they cannot. */
export function hasRoomFor(mail: MailInfo) {
  const hasRoom = gameData.itemInfoList.getHasPos(mail.itemCount)
  if (!hasRoom) facade.tipsManager.quickTip.show('背包空间不足')
  return hasRoom
}
