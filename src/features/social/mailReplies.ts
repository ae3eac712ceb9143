import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { MailInfo } from './MailInfo'

export function mailUpdateReturn(bytes: ByteArray) {
  readMails(bytes, id => {
    const exists = bytes.readBoolean()
    if (exists) readMail(id, bytes)
    else gameData.mailItemList.removeMail(id)
  })
}

/** Which mails the server has deleted, and which it has kept. */
export function mailRemoveReturn(bytes: ByteArray) {
  readMails(bytes, id => {
    const isKept = bytes.readBoolean()
    if (!isKept) gameData.mailItemList.removeMail(id)
  })
}

/** Whose attachments were taken. */
export function mailAttachReturn(bytes: ByteArray) {
  for (let left = bytes.readUShort(); left > 0; left--) {
    const mail = gameData.mailItemList.getMail(bytes.readNumber())
    const fetchState = bytes.readUByte()
    mail?.setFetchFlag(fetchState)
    if (fetchState !== 0) mail?.setRead(true)
  }
}

function readMails(bytes: ByteArray, read: (id: number) => void) {
  const count = bytes.readUShort()
  for (let i = 0; i < count; i++) read(bytes.readNumber())
  if (count > 0) gameData.mailItemList.sortAndDispatch()
}

function readMail(id: number, bytes: ByteArray) {
  const mail = new MailInfo()
  mail.id = id
  mail.init(bytes)
  gameData.mailItemList.addMail(mail)
}
