import { beforeEach, expect, test, vi } from 'vitest'
import { fillAllTables } from '../../tests/support/fillAllTables'
import { loadInterface } from '../../tests/support/loadInterface'
import { makeRoots } from '../../tests/support/roots'
import { facade } from '../core/roots'
import { engine } from '../engine/engine'
import type { Label } from '../engine/Label'
import { LoadingPanel } from './LoadingPanel'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
  facade.panelQuote.makeLoadingPanel = () => new LoadingPanel()
})

test('the loading panel shows the next picture and a random hint each time', () => {
  const loadImage = vi.spyOn(facade.resourceManager, 'loadImageTo')
  vi.spyOn(facade.descriptTable, 'getDescript').mockReturnValue('走路##骑马')
  const advice = new Set<string>()
  for (let i = 0; i < 30; i++) {
    facade.panelQuote.showLoadingPanel()
    const panel = facade.layerManager.topLayer.children.at(-1)!
    advice.add(panel.getChildByName<Label>('tipsLabel')!.text)
    facade.panelQuote.hideLoadingPanel()
    expect(panel.parent).toBeNull()
  }
  const adverts = loadImage.mock.calls.map(([, path]) => /advertImg_(\d)/.exec(path)?.[1]).filter(Boolean)
  expect(adverts.slice(0, 7)).toEqual(['1', '2', '3', '4', '5', '1', '2'])
  expect([...advice].sort()).toEqual(['走路', '骑马'])
})

test('the pictures of the loading panel are loaded before it opens', async () => {
  const pathOf = (name: string) => `res/GameUI/outPic/${name}.png`
  const arrives = (name: string) =>
    vi.waitFor(() => {
      engine.step()
      expect(engine.textures.get(pathOf(name))).toBeTruthy()
    })
  facade.panelQuote.prepareLoadingPanel()
  await arrives('loadingBg')
  await arrives('advertImg_1')
  facade.panelQuote.showLoadingPanel()
  facade.panelQuote.hideLoadingPanel()
  await arrives('advertImg_2')
})

test('the files of the first fight are loaded once, and move the loading bar', () => {
  fillAllTables()
  const loadAtlas = vi.spyOn(facade.resourceManager, 'loadPlist').mockImplementation(() => {})
  const shown: number[] = []
  vi.spyOn(facade.panelQuote, 'setLoadingPercent').mockImplementation(value => shown.push(value))
  expect(facade.firstPreLoad.isComplete()).toBe(false)
  facade.firstPreLoad.loadStart()
  for (let i = 0; i < 9; i++) engine.step()
  expect(shown).toEqual([])
  for (let i = 0; i < 20; i++) engine.step()
  expect(shown).toEqual([90.1, 98])
  facade.firstPreLoad.loadStart()
  expect(loadAtlas).toHaveBeenCalledOnce()
})
