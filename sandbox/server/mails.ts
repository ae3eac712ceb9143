import type { Gift } from './Inventory'
import { perOwner } from './perOwner'
import type { Role } from './Role'

/** A mail in a player's mailbox. */
export interface Mail {
  readonly id: number
  readonly title: string
  readonly text: string
  /** Money and experience are included as items. */
  readonly gifts: readonly Gift[]
  /** In seconds. */
  readonly sentAt: number
  isRead: boolean
  isTaken: boolean
}

/** The mails of a role, the oldest first. */
export const mailsOf = perOwner((_role: Role): Mail[] => [])

/**
 * Sends a mail to a role, online or offline. Bots get none. Features that listen to `world.mailReceived` inform the
 * player.
 */
export function sendMail(role: Role, mail: { title: string; text: string; gifts?: readonly Gift[] }) {
  const { account, world } = role
  if (!account) return
  const sent = {
    gifts: [],
    ...mail,
    id: world.nextId(),
    sentAt: world.clock.seconds,
    isRead: false,
    isTaken: false,
  }
  mailsOf(role).push(sent)
  world.mailReceived.emit(role, sent)
}

/**
 * Tells a player what others have changed: by a short text if he is online, or else by mail. The mail replaces an unread
 * one with the same title, so that he finds the latest news when he returns, and not all of them.
 */
export function notify(role: Role, title: string, text: string) {
  const player = role.world.findPlayer(role.id)
  if (player) return player.tip(text)
  const mails = mailsOf(role)
  const outdated = mails.findIndex(mail => mail.title === title && !mail.isRead)
  if (outdated >= 0) mails.splice(outdated, 1)
  sendMail(role, { title, text })
}

/**
 * Tells a player of a loss that he did not cause. The mail is also sent if he is online: he may miss the short text, or
 * his connection may have just broken.
 */
export function notifyOfLoss(role: Role, title: string, text: string) {
  role.world.findPlayer(role.id)?.tip(text)
  sendMail(role, { title, text })
}
