import { facade, gameData } from '../../core/roots'
import { MailInfo } from './MailInfo'
import { claimMailsReply, mailsReply, removeMailsReply } from './mailMessages'

/** Handles the server's replies about mails. */
export function addMailReplies() {
  const { messageManager } = facade
  const { mailItemList } = gameData
  messageManager.hear(mailsReply, ({ mails }) => {
    for (const { id, mail } of mails) {
      if (mail) mailItemList.addMail(new MailInfo(id, mail))
      else mailItemList.removeMail(id)
    }
    if (mails.length > 0) mailItemList.sortAndDispatch()
  })
  messageManager.hear(removeMailsReply, ({ mails }) => {
    for (const { id, isKept } of mails) if (!isKept) mailItemList.removeMail(id)
    if (mails.length > 0) mailItemList.sortAndDispatch()
  })
  messageManager.hear(claimMailsReply, ({ mails }) => {
    for (const { id, fetchState } of mails) {
      const mail = mailItemList.getMail(id)
      const isClaimed = fetchState !== 0
      mail?.setFetchFlag(fetchState)
      if (isClaimed) mail?.setRead(true)
    }
  })
}
