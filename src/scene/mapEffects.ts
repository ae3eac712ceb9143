import { facade } from '../core/roots'
import type { Point } from '../engine/geometry'
import type { BatchEffect } from '../render/BatchEffect'

/** The layers for effects on the map, as `LayerManager.getBatchNodeByType` numbers them. */
export const MapEffectLayer = {
  footprints: 1,
  circlesOnGround: 2,
  hoveringTreasures: 3,
  weaponTrails: 4,
  hits: 5,
} as const

export type MapEffectLayer = (typeof MapEffectLayer)[keyof typeof MapEffectLayer]

/** Adds the effect to a layer. There all effects with the same picture are drawn together. */
export function addToMapLayer(effect: BatchEffect, layer: MapEffectLayer) {
  return effect.addTo(facade.layerManager.getBatchNodeByType(effect.getPath(), layer))
}

/** Plays an effect once, at a place in map coordinates. */
export function playOnMap(effectId: number, place: Readonly<Point>, layer: MapEffectLayer) {
  const effect = facade.effectManager.make(effectId, { isOnMap: true, place, keepAtlas: true })
  if (effect) addToMapLayer(effect, layer).play()
}
