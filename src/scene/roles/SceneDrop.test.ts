import { expect, test, vi } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { openWorld } from '../../../tests/support/openWorld'
import { runFrames } from '../../../tests/support/runFrames'
import { gameData } from '../../core/roots'
import { BatchEffect } from '../../render/BatchEffect'
import { DropInfo } from '../models/DropInfo'

test('a drop flies up, lands at its position and stays there', () => {
  const { scene, sceneInfo } = openWorld()
  const { DROP_COPPER, DROP_OTHER } = gameData.allTemplates.effectTemplateList
  const move = vi.spyOn(BatchEffect.prototype, 'move')
  const setScale = vi.spyOn(BatchEffect.prototype, 'setScale')
  const heights = (itemId: number, effectId: number) => {
    const drop = new DropInfo(scene)
    drop.setObjId(itemId)
    drop.initTemplate(itemId)
    drop.setPos({ x: 300, y: 200 })
    move.mockClear()
    sceneInfo.sceneDropList.addDrop(drop)
    runFrames(60)
    expect(new Set(move.mock.contexts.map(effect => (effect as BatchEffect).info?.id))).toEqual(
      new Set([effectId]),
    )
    return move.mock.calls.map(([, y]) => 200 - y)
  }
  for (const [itemId, effectId] of [
    [items.copper, DROP_COPPER],
    [items.healingPotion, DROP_OTHER],
  ] as const) {
    const way = heights(itemId, effectId)
    // The drop's first position, and the 37 frames of its flight
    expect([way.length, Math.max(...way), way.at(-1)]).toEqual([1 + 37, 171, 0])
    expect(setScale).toHaveBeenLastCalledWith(1.6)
  }
})
