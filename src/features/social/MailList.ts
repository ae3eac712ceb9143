import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { MailInfo } from './MailInfo'

/** Frames without another change before the menu receives the new count. */
const COUNT_DELAY = 60
/** Sent instead of a count if there is no mail at all. */
const NO_MAIL = -1

/** The player's mails, in the order in which they are shown. */
export class MailList extends EventDispatcher {
  readonly mailList: MailInfo[] = []
  private mailCountDelay = 0

  /** Adds a mail, or replaces the one with the same id. */
  addMail(mail: MailInfo) {
    const index = this.mailList.findIndex(({ id }) => id === mail.id)
    if (index < 0) this.mailList.push(mail)
    else this.mailList[index] = mail
  }

  getMail(id: number) {
    return this.mailList.find(mail => mail.id === id)
  }

  /** Listeners are told before the removal, so that they can still look up the mail. */
  removeMail(id: number) {
    const mail = this.getMail(id)
    if (!mail) return
    this.tell(EventNames.common_mailDelete, id)
    this.mailList.splice(this.mailList.indexOf(mail), 1)
  }

  sortAndDispatch() {
    this.mailList.sort(compareMails)
    this.tell(EventNames.common_mailListUpdate)
    this.updateMailCount()
  }

  /** Counts the mails that are unread or have unclaimed attachments. */
  getUnreadOrAttachCount() {
    return this.mailList.filter(mail => !mail.read || mail.hasItemReceive()).length
  }

  /** Sends the new count to the menu, once for many changes in a row. */
  updateMailCount() {
    this.mailCountDelay = COUNT_DELAY
    facade.ticker.addTick(this.mailUpdateTick, this)
  }

  mailUpdateTick() {
    if (--this.mailCountDelay > 0) return
    this.mailCountDelay = 0
    facade.ticker.removeTick(this.mailUpdateTick, this)
    const count = this.mailList.length > 0 ? this.getUnreadOrAttachCount() : NO_MAIL
    this.tell(EventNames.mainmenu_mailBtn, count)
  }

  clearData() {
    this.mailList.length = 0
  }
}

/** Unread mails first, then the latest. */
function compareMails(one: MailInfo, other: MailInfo) {
  return Number(one.read) - Number(other.read) || other.sendDate - one.sendDate || other.id - one.id
}
