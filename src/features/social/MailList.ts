import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { MailInfo } from './MailInfo'

/** The menu receives the new count after this many frames without another change. */
const COUNT_DELAY = 60
/** The menu receives this instead of a count if the player has no mail at all. */
const NO_MAIL = -1

/** The player's mails, in the order in which they are shown. */
export class MailList extends EventDispatcher {
  readonly mailList: MailInfo[] = []
  /** Frames until the menu receives the new count. */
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

  /** Dispatches its event before the removal, so that listeners can still look up the mail. */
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

  /** Counts the mails for the menu. Several changes in a row lead to a single event. */
  updateMailCount() {
    this.mailCountDelay = COUNT_DELAY
    facade.ticker.addTick(this.mailUpdateTick, this)
  }

  mailUpdateTick() {
    this.mailCountDelay--
    if (this.mailCountDelay > 0) return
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
