import { facade } from '../../../core/roots'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The server judges; with the new map the window closes. */
export function enterBoss(owner: QVNode, copyId: number, button: string) {
  sendOnce(owner, {
    what: 'enter',
    answer: ProtocolCodes.COPY_ENTER,
    send: () => facade.copyMessageSender.sendEnterCopy(copyId),
    button,
  })
}
