import { beforeEach, expect, test, vi } from 'vitest'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import { Node } from '../engine/Node'
import { filled } from '../net/wire'
import { EffectManager } from './EffectManager'

const effect = { sp: null, move: vi.fn(), addTo: vi.fn(), play: vi.fn(), setAlpha: vi.fn(), dispose: vi.fn() }
const make = vi.fn(() => effect)

beforeEach(() => {
  vi.clearAllMocks()
  makeRoots()
  fillTable(gameData.allTemplates.effectTemplateList, [filled(EffectTemplateInfo, { id: 5 })])
})

test('an effect is made from its template and placed, but left to its owner', () => {
  const manager = new EffectManager(make)
  expect(manager.create(5, true, { x: 3, y: 4 }, false, 2)).toBe(effect)
  const template = gameData.allTemplates.effectTemplateList.getEffect(5)
  expect(make).toHaveBeenCalledWith(template, true, false, 2, undefined, undefined)
  expect(effect).toMatchObject({ info: template })
  expect(effect.move).toHaveBeenCalledWith(3, 4)
  expect([effect.addTo, effect.play].flatMap(call => call.mock.calls)).toEqual([])
})

test('an effect plays on its own layer when nobody has a container for it', () => {
  const manager = new EffectManager(make)
  const container = new Node()
  manager.setEffect(5, false, null, container, true, 1, false, 0, 7)
  manager.setEffect(5, false)
  expect(effect.addTo.mock.calls).toEqual([
    [container, 7],
    [facade.layerManager.effectLayer, undefined],
  ])
  expect(effect.move).toHaveBeenCalledWith(0, 0)
  expect(effect.play).toHaveBeenCalledTimes(2)
})

test('an id without a template gives nothing', () => {
  const manager = new EffectManager(make)
  expect([manager.create(6, false), manager.setEffect(6, false)]).toEqual([null, null])
  expect(make).not.toHaveBeenCalled()
})
