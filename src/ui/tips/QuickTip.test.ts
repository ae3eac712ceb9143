import { beforeEach, expect, test } from 'vitest'
import { countLiveObjects } from '../../../tests/support/countLiveObjects'
import { loadInterface } from '../../../tests/support/loadInterface'
import { readScreen } from '../../../tests/support/readScreen'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { QuickTip } from './QuickTip'

let quickTip: QuickTip

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  quickTip = facade.tipsManager.quickTip
})

const views = () => facade.layerManager.topLayer.children
const texts = () =>
  readScreen(facade.layerManager.topLayer)
    .map(({ text }) => text)
    .filter(text => text !== '')

function play(frames: number) {
  for (let i = 0; i < frames; i++) engine.step()
}

test('up to three quick tips rise together and disappear', () => {
  const before = countLiveObjects()
  for (const text of ['一', '二', '三', '四']) quickTip.show(text)
  expect(views().map(({ y }) => y)).toEqual([283, 321, 359])
  play(89)
  expect(views().map(({ y }) => y)).toEqual([327.5, 365.5, 403.5])
  quickTip.show('五')
  play(1)
  expect(texts()).toEqual([])
  quickTip.show('六')
  expect([texts(), views()[0]!.y]).toEqual([['六'], 283])
  play(91)
  expect(countLiveObjects()).toEqual(before)
})

test('tips about loot are replaced by the result of an action', () => {
  for (const gain of ['铜币', '经验', '强化石', '宝石']) gameData.chatInfo.appendSystemItem(gain)
  expect(texts()).toEqual(['铜币', '经验', '强化石'])
  for (const answer of ['钻石不足', '铜币不足']) quickTip.show(answer)
  expect(texts()).toEqual(['强化石', '钻石不足', '铜币不足'])
  gameData.chatInfo.appendSystemItem('木匣')
  expect(texts()).toEqual(['强化石', '钻石不足', '铜币不足'])
  expect(new Set(views().map(({ y }) => y)).size).toBe(3)
})

test('a new quick tip does not cover those that have risen', () => {
  for (let i = 0; i < 12; i++) {
    quickTip.show(`${i}`)
    const places = views()
      .map(({ y }) => y)
      .sort((one, other) => one - other)
    for (const [i, y] of places.slice(1).entries()) expect(y - places[i]!).toBeGreaterThan(37)
    expect(places.at(-1)).toBeLessThan(450)
    play(35)
  }
})

test('a long quick tip fits on its bar and into the window', () => {
  quickTip.show('铜币不足，可以通过出售物品或者挑战副本获得更多铜币')
  const [bar, text] = views()[0]!.children.map(node => node.toScene({ x: 0, y: 0 }).x)
  expect(bar).toBeGreaterThanOrEqual(0)
  expect(text).toBeGreaterThan(bar!)
})

test('a quick tip of several lines fits on its bar, and the next one is above it', () => {
  quickTip.show('背包已满\n请整理背包\n或扩展背包')
  quickTip.show('好')
  const [bar, ...lines] = views()[0]!.children.flatMap(node =>
    node.children.length ? node.children : [node],
  )
  const box = bar!.getSceneBox()
  const ends = lines.map(line => line.getSceneBox())
  expect(ends).toHaveLength(3)
  expect(Math.min(...ends.map(({ y }) => y))).toBeGreaterThanOrEqual(box.y)
  expect(Math.max(...ends.map(({ y, height }) => y + height))).toBeLessThanOrEqual(box.y + box.height)
  expect(views()[1]!.y).toBeGreaterThan(box.y + box.height)
})

test('a long scene tip fits into the window', () => {
  quickTip.showScene('守'.repeat(80))
  for (const part of views()[0]!.children) {
    const { x, width } = part.getSceneBox()
    expect([x >= 0, x + width <= gameData.winWidth + 1e-6]).toEqual([true, true])
  }
})

test('a new scene tip replaces the previous one and stays for its full time', () => {
  quickTip.showScene('一')
  play(100)
  const [view] = views()
  quickTip.showScene('二')
  play(179)
  expect([texts(), views()]).toEqual([['二'], [view]])
  play(1)
  expect(views()).toEqual([])
})

test('a new notice to all players replaces the previous one', () => {
  quickTip.showNotice('一')
  quickTip.showNotice('[0xFFF45C]二[-]')
  play(299)
  expect(texts()).toEqual(['二'])
  play(1)
  expect(texts()).toEqual([])
})

test('a tip with an empty text is not shown', () => {
  for (const show of ['show', 'showScene', 'showNotice'] as const) quickTip[show]('')
  expect(views()).toEqual([])
})
