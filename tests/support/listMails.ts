import { mailsOf } from '../../sandbox/server/mails'
import type { Role } from '../../sandbox/server/Role'

/** The mails of a role, without those that only bring what it has not claimed on the day before (昨日). */
export function listMails(role: Role) {
  return mailsOf(role).filter(({ text }) => !text.startsWith('昨日'))
}
