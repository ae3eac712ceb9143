import { beforeEach, expect, test, vi } from 'vitest'
import { Finger } from '../../../tests/support/Finger'
import { loadInterface } from '../../../tests/support/loadInterface'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { engine } from '../../engine/engine'
import { QVNode } from '../widgets/QVNode'

beforeEach(async () => {
  makeRoots()
  await loadInterface()
})

const isShown = () => facade.layerManager.topLayer.children.length > 0

function play(frames: number) {
  for (let i = 0; i < frames; i++) engine.step()
}

test('the loading cover stays until each reason has been removed once', () => {
  const { panelQuote } = facade
  panelQuote.hideLoading('loginServer')
  panelQuote.showLoading('loginServer')
  panelQuote.showLoading('loginServer')
  panelQuote.showLoading('createRole')
  panelQuote.hideLoading('loginServer')
  expect(isShown()).toBe(true)
  panelQuote.hideLoading('createRole')
  expect(isShown()).toBe(false)
})

test('the loading cover disappears after ten seconds without an answer', () => {
  facade.panelQuote.showLoading('loginServer')
  play(300)
  facade.panelQuote.showLoading('createRole')
  play(600)
  expect(isShown()).toBe(true)
  play(1)
  expect(isShown()).toBe(false)
})

test('the loading cover blocks touches, but disappears for a question', () => {
  const press = vi.fn()
  const button = new QVNode()
  button.setContentSize(gameData.winWidth, gameData.winHeight)
  button.addListener({}, press)
  facade.layerManager.mainMenuLayer.addChild(button)
  facade.panelQuote.showLoading('loginServer')
  new Finger().tap(300, 300)
  expect(press).not.toHaveBeenCalled()

  const answer = vi.fn()
  gameData.getAlert().show(1, '连接失败', null, 0, {}, answer)
  const alert = facade.layerManager.panelLayer.children.at(-1)!
  new Finger().press(alert.getChildByName('btn1__1')!)
  expect(answer).toHaveBeenCalled()
})
