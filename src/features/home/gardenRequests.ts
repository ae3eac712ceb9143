import { facade } from '../../core/roots'
import type { Request } from '../../ui/common/sendOnce'
import type { QVPanel } from '../../ui/widgets/QVPanel'
import { GardenAction } from './homeMessages'

export interface ActionOptions {
  /** See `GardenAction`. */
  argument?: number
  /** The layout name of a button that is disabled until the server has answered. */
  button?: string
  /** Called after the reply. Returns a tip for the player, or null if the action had no effect. */
  getTip?: () => string | null
}

const FRIEND_ACTIONS: readonly number[] = [
  GardenAction.waterFriend,
  GardenAction.stealFromFriend,
  GardenAction.strokeFriendEgg,
  GardenAction.feedFriendPet,
]

/**
 * The request for an action in a garden. While the player waits for the answer, he can still request other actions, and
 * the same action in another friend's garden.
 */
export function makeGardenRequest(
  action: number,
  { argument = 0, button, getTip }: ActionOptions = {},
): Request {
  return {
    requestId: `garden ${action} ${FRIEND_ACTIONS.includes(action) ? argument : ''}`,
    send: () => facade.homeMessageSender.sendPlant(action, argument),
    button,
    onEnd() {
      const tip = getTip?.()
      if (tip) facade.tipsManager.quickTip.show(tip)
    },
  }
}

/** Closes the panel when the request is sent. The garden behind it shows the result. */
export function closeOnSend(panel: QVPanel, request: Request): Request {
  return {
    ...request,
    send() {
      request.send()
      panel.dispose()
    },
  }
}
