import { assert } from '../core/assert'
import { facade, gameData } from '../core/roots'
import type { Point } from '../engine/geometry'
import type { Node } from '../engine/Node'
import { BatchEffect } from './BatchEffect'

const ORIGIN: Readonly<Point> = { x: 0, y: 0 }

/** Makes effects from their ids. They belong to whoever asked, unless they dispose themselves at their end. */
export class EffectManager {
  /** At its place, but in no container and not yet playing; nothing for an id that no template has. */
  create(
    id: number,
    isScene: boolean,
    pos?: Readonly<Point> | null,
    autoDispose?: boolean,
    scale?: number | null,
    stopAtEnd?: boolean,
    clearFlag?: number,
  ) {
    const template = gameData.allTemplates.effectTemplateList.getEffect(id)
    if (!assert(template, `找不到对应的特效:${id}`)) return null
    const effect = new BatchEffect(template!, isScene, autoDispose, scale, stopAtEnd, clearFlag)
    const { x, y } = pos ?? ORIGIN
    effect.move(x, y)
    return effect
  }

  /** Plays at once, on the effect layer unless the caller has a container. */
  setEffect(
    id: number,
    isScene: boolean,
    pos?: Readonly<Point> | null,
    container?: Node | null,
    autoDispose?: boolean,
    scale?: number | null,
    stopAtEnd?: boolean,
    clearFlag?: number,
    zOrder?: number,
  ) {
    const effect = this.create(id, isScene, pos, autoDispose, scale, stopAtEnd, clearFlag)
    if (!effect) return null
    effect.addTo(container ?? facade.layerManager.effectLayer, zOrder)
    effect.play()
    return effect
  }
}
