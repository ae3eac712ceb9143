import { facade } from '../../core/roots'
import type { Request } from '../../ui/common/sendOnce'
import type { QVPanel } from '../../ui/widgets/QVPanel'
import { GardenAction } from './homeMessages'

interface Deed {
  /** What the action names: a seed, a friend. */
  argument?: number
  /** It rests until the answer. */
  button?: string
  /** What the player is told when the server has shown that it is done. */
  getNews?: () => string | null
}

const FOR_FRIENDS: readonly number[] = [
  GardenAction.waterFriend,
  GardenAction.pickFromFriend,
  GardenAction.caressFriendPet,
  GardenAction.feedFriendPet,
]

/** What is asked of the server in a garden. Each deed waits for its own answer, and for no other. */
export function tend(action: number, { argument = 0, button, getNews }: Deed = {}): Request {
  return {
    what: `garden ${action} ${FOR_FRIENDS.includes(action) ? argument : ''}`,
    send: () => facade.homeMessageSender.sendPlant(action, argument),
    button,
    onEnd() {
      const news = getNews?.()
      if (news) facade.tipsManager.quickTip.show(news)
    },
  }
}

/** The window goes with its request: the garden behind it shows what comes of it. */
export function closing(panel: QVPanel, request: Request): Request {
  return {
    ...request,
    send() {
      request.send()
      panel.dispose()
    },
  }
}
