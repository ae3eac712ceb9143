import type { Gift } from './Inventory'
import { keep } from './keep'
import type { Role } from './Role'

/** What somebody finds in his mail. */
export interface Letter {
  readonly id: number
  readonly title: string
  readonly text: string
  /** With money and experience as the things that stand for them. */
  readonly gifts: readonly Gift[]
  /** In seconds. */
  readonly sentAt: number
  isRead: boolean
  isTaken: boolean
}

/** The oldest first. */
export const lettersOf = keep((_role: Role): Letter[] => [])

/** Whether he is in the game or not; whoever follows `world.letterCame` shows it to him. Wayfarers read none. */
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
  world.letterCame.tell(role, sent)
}

/** He has lost something without his doing: he reads it at once, or in a letter. */
export function tellLoss(role: Role, title: string, text: string) {
  const player = role.world.findPlayer(role.id)
  if (player) player.tip(text)
  else sendLetter(role, { title, text })
}
