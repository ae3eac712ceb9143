import { facade, gameData } from '../../core/roots'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import type { QVNode } from '../widgets/QVNode'
import { sendOnce } from './sendOnce'

/** Requests the next star of a fashion or an atlas card. The first star is the activation. */
export function raiseFashion(
  owner: QVNode,
  { type, templateId }: Pick<FashionTemplateInfo, 'type' | 'templateId'>,
  button: string,
  onEnd?: () => unknown,
) {
  const { fashionMessageSender } = facade
  const send = () => {
    if (gameData.fashionInfo.getStar(type, templateId) > 0) fashionMessageSender.sendUpStar(type, templateId)
    else fashionMessageSender.sendActive(type, templateId)
  }
  sendOnce(owner, {
    requestId: `look ${type} ${templateId}`,
    send,
    button,
    onEnd,
  })
}
