import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import type { BatchEffect } from '../../render/BatchEffect'
import type { QVNode } from '../widgets/QVNode'

export interface EffectOptions {
  x?: number
  y?: number
  /** Replaces the scale in the effect's template. */
  scale?: number
  zOrder?: number
  /** Called after the last frame, when the effect is removed. */
  onEnd?: () => unknown
}

/** Plays an effect in a node, or in the node of the layout with that name. It also ends when the owner is disposed. */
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
