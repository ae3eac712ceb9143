import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { BatchEffect } from '../../render/BatchEffect'
import type { QVNode } from '../widgets/QVNode'

export interface EffectOptions {
  x?: number
  y?: number
  /** In place of the template's own. */
  scale?: number
  zOrder?: number
  /** It ends with its last frame, and this is called. */
  onEnd?: () => unknown
}

/** Plays an effect in the place that the layout has for it, or in any node, until its own end or its owner's. */
export function showEffect(
  owner: QVNode,
  place: string | Node,
  effectId: number,
  { x = 0, y = 0, scale, zOrder, onEnd }: EffectOptions = {},
): BatchEffect | null {
  const container = typeof place === 'string' ? owner.find(place) : place
  const effect = facade.effectManager.create(effectId, false, { x, y }, true, scale)
  if (!effect) return null
  effect.addTo(container, zOrder)
  effect.setCallback(() => {
    owner.drop(effect)
    onEnd?.()
  }, owner)
  effect.play()
  return owner.own(effect)
}
