import { assert } from '../core/assert'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { Point } from '../engine/geometry'
import type { Node } from '../engine/Node'
import { BatchEffect } from './BatchEffect'

const ORIGIN: Readonly<Point> = { x: 0, y: 0 }

export interface EffectOptions {
  /** Positions are map coordinates, with y downwards. */
  isOnMap?: boolean
  place?: Readonly<Point>
  /** By default the scale in the effect's template. */
  scale?: number
  /** False for an effect that its owner plays again or disposes of. */
  autoDispose?: boolean
  /** The effect's atlas is never removed from memory. For effects that are shown often. */
  keepAtlas?: boolean
}

/** Creates effects by the id of their template. The caller must dispose those without `autoDispose`. */
export class EffectManager {
  /** Does the same as `create`, but takes its values by name. */
  make(
    id: number,
    { isOnMap = false, place, scale, autoDispose = true, keepAtlas = false }: EffectOptions = {},
  ) {
    const clearFlag = keepAtlas ? CommonStaticType.source_neverClear : CommonStaticType.source_clearOneM
    return this.create(id, isOnMap, place, autoDispose, scale, false, clearFlag)
  }

  /** Creates an effect that has no container and does not play yet. Returns null for an unknown id. */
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

  /** Creates an effect and plays it at once, on the effect layer unless a container is given. */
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
