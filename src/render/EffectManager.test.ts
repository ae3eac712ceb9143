import { beforeEach, expect, test } from 'vitest'
import { FakeFiles, playFrames } from '../../tests/support/FakeFiles'
import { fillTable } from '../../tests/support/fillTable'
import { makeRoots } from '../../tests/support/roots'
import { facade, gameData } from '../core/roots'
import { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import { Node } from '../engine/Node'
import { filled } from '../net/wire'

beforeEach(() => {
  makeRoots()
  FakeFiles.install()
  const row = filled(EffectTemplateInfo, { id: 5, frames: ['0'], time: 999999999, picPath: 1, scale: 1 })
  fillTable(gameData.allTemplates.effectTemplateList, [row])
})

test('a created effect has its position, but does not play by itself', async () => {
  const effect = facade.effectManager.create(5, true, { x: 3, y: 4 })!
  await playFrames(6)
  expect([effect.getSceneX(), effect.getSceneY(), effect.sp]).toEqual([3, 4, null])
})

test('an effect without a container plays on the effect layer', async () => {
  const container = new Node()
  const { effectManager, layerManager } = facade
  const own = effectManager.setEffect(5, false, null, container, true, 2, false, 0, 7)!
  const free = effectManager.setEffect(5, false)!
  await playFrames(6)
  expect(container.children).toEqual([own.sp])
  expect(own.sp).toMatchObject({ x: 0, y: 0, scaleX: 2, zOrder: 7 })
  expect(free.sp!.parent).toBe(layerManager.effectLayer)
})

test('no effect is created for an id without a template', () => {
  const { effectManager } = facade
  expect([effectManager.create(6, false), effectManager.setEffect(6, false)]).toEqual([null, null])
})
