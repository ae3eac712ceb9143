import { EventDispatcher } from '../../core/EventDispatcher'
import type { MailInfo } from './MailInfo'

/** The player's letters. */
export class MailList extends EventDispatcher {
  addMail(_mail: MailInfo) {}

  getMail(_id: number): MailInfo | undefined {
    return undefined
  }

  removeMail(_id: number) {}
  sortAndDispatch() {}
  updateMailCount() {}
  clearData() {}
}
