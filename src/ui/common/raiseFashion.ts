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
  const isActivation = gameData.fashionInfo.getStar(type, templateId) === 0
  const send = () => {
    if (isActivation) fashionMessageSender.sendActive(type, templateId)
    else fashionMessageSender.sendUpStar(type, templateId)
  }
  sendOnce(owner, {
    requestId: `look ${type} ${templateId}`,
    send,
    button,
    ignoresDoubleTap: isActivation,
    onEnd,
  })
}
