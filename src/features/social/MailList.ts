import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { MailInfo } from './MailInfo'

/** In frames. */
const COUNT_DELAY = 60
/** In place of a count when there is no mail at all. */
const NO_MAIL = -1

/** The player's letters, in the order in which they are shown. */
export class MailList extends EventDispatcher {
  readonly mailList: MailInfo[] = []
  private mailCountDelay = 0

  /** A mail that is announced anew takes the place of what was known of it. */
  addMail(mail: MailInfo) {
    const index = this.mailList.findIndex(({ id }) => id === mail.id)
    if (index < 0) this.mailList.push(mail)
    else this.mailList[index] = mail
  }

  getMail(id: number) {
    return this.mailList.find(mail => mail.id === id)
  }

  /** Who hears of it still finds the mail. */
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

  /** How many still want the player's attention. */
  getUnreadOrAttachCount() {
    return this.mailList.filter(mail => !mail.read || mail.hasItemReceive()).length
  }

  /** A burst of changes is told once, a second after its end. */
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

/** Unread ones first, and the latest of them. */
function compareMails(one: MailInfo, other: MailInfo) {
  return Number(one.read) - Number(other.read) || other.sendDate - one.sendDate || other.id - one.id
}
