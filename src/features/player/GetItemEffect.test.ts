import { beforeEach, expect, test, vi } from 'vitest'
import { FakeFiles, playFrames } from '../../../tests/support/FakeFiles'
import { fillTable } from '../../../tests/support/fillTable'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { countReferences, type Node } from '../../engine/Node'
import { filled } from '../../net/wire'

const ORDINARY = 1
const LATE = 53
const LATE_TICKS = 200

let topLayer: Node

beforeEach(() => {
  makeRoots()
  FakeFiles.install()
  topLayer = facade.layerManager.topLayer
  fillTable(gameData.allTemplates.itemTemplateList, [
    filled(ItemTemplateInfo, { templateId: 5, iconPath: 1605 }),
  ])
  vi.spyOn(facade.soundManager, 'playSound').mockImplementation(() => {})
})

test('the icon of a gained item flies from the middle to the upper left corner and is removed there', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  facade.commonTick.addGetItemEffect(5, ORDINARY)
  await playFrames(6)
  const icon = topLayer.children[0]!
  const { winWidth, winHeight } = gameData
  expect(Math.abs(icon.x - winWidth / 2)).toBeLessThan(60)
  expect(Math.abs(icon.y - winHeight / 2)).toBeLessThan(80)
  expect([icon.width, icon.scaleX]).toEqual([10, 0.6])
  let last = icon.getPosition()
  for (let ticks = 0; icon.parent && ticks < 100; ticks++) {
    last = icon.getPosition()
    await playFrames(1)
  }
  expect([last.x < winWidth / 2, last.y > winHeight / 2]).toEqual([true, true])
  expect(topLayer.children).toHaveLength(0)
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
})

test('the icons of several gains start one after the other and share one sound', async () => {
  await playFrames(20)
  for (let i = 0; i < 4; i++) facade.commonTick.addGetItemEffect(5, ORDINARY)
  const shown: number[] = []
  for (let i = 0; i < 20; i++) {
    await playFrames(1)
    shown.push(topLayer.children.length)
  }
  expect(shown.filter((count, i) => count !== shown[i - 1])).toEqual([0, 1, 2, 3, 4])
  expect([5, 10, 15, 20].map(tick => shown[tick - 1])).toEqual([1, 2, 3, 4])
  expect(facade.soundManager.playSound).toHaveBeenCalledTimes(1)
})

test('a logout removes all icons, flying or waiting', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  for (const type of [ORDINARY, LATE, ORDINARY]) facade.commonTick.addGetItemEffect(5, type)
  await playFrames(12)
  facade.clearAll()
  expect(topLayer.children).toHaveLength(0)
  await playFrames(LATE_TICKS)
  expect(topLayer.children).toHaveLength(0)
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
})

test('the icon of a delayed gain type appears three seconds later', async () => {
  facade.commonTick.addGetItemEffect(5, LATE)
  await playFrames(5 + 179)
  expect(topLayer.children).toHaveLength(0)
  await playFrames(2)
  expect(topLayer.children).toHaveLength(1)
})

test('an unknown item shows no icon and causes no error', async () => {
  const before = [countReferences(), facade.ticker.getTickCount()]
  const fail = vi.spyOn(facade, 'doPrintError')
  facade.commonTick.addGetItemEffect(6, ORDINARY)
  await playFrames(10)
  expect([countReferences(), facade.ticker.getTickCount()]).toEqual(before)
  expect(fail).not.toHaveBeenCalled()
})
