import type { Gift } from './Inventory'
import { perOwner } from './perOwner'
import type { Role } from './Role'

/** A letter in a player's mailbox. */
export interface Letter {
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

/** The letters of a role, the oldest first. */
export const lettersOf = perOwner((_role: Role): Letter[] => [])

/**
 * Sends a letter to a role, online or offline. Bots get none. Features that listen to `world.letterReceived` inform the
 * player.
 */
export function sendLetter(role: Role, letter: { title: string; text: string; gifts?: readonly Gift[] }) {
  const { account, world } = role
  if (!account) return
  const sent = {
    gifts: [],
    ...letter,
    id: world.nextId(),
    sentAt: world.clock.seconds,
    isRead: false,
    isTaken: false,
  }
  lettersOf(role).push(sent)
  world.letterReceived.emit(role, sent)
}

/** Tells a player of a loss that he did not cause: at once if he is online, or else by letter. */
export function notifyOfLoss(role: Role, title: string, text: string) {
  const player = role.world.findPlayer(role.id)
  if (player) player.tip(text)
  else sendLetter(role, { title, text })
}
