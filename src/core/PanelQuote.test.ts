import { expect, test } from 'vitest'
import type { LoadingPanel, LoadingView } from './awaited'
import { PanelQuote } from './PanelQuote'

class FakeView implements LoadingView {
  readonly reasons: string[] = []

  isTypeShow(type: string) {
    return this.reasons.includes(type)
  }

  setType(type: string) {
    this.reasons.push(type)
  }

  hideType(type: string) {
    this.reasons.splice(this.reasons.indexOf(type), 1)
  }
}

class FakePanel implements LoadingPanel {
  private percent = 0
  isShown = false

  show() {
    this.isShown = true
  }

  hide() {
    this.isShown = false
  }

  setValue(percent: number) {
    this.percent = percent
  }

  getPercent() {
    return this.percent
  }
}

test('the busy mark goes with its last reason, each of which counts once', () => {
  const quote = new PanelQuote()
  const view = new FakeView()
  quote.makeLoadingView = () => view
  quote.hideLoading('loginServer')
  quote.showLoading('loginServer')
  quote.showLoading('loginServer')
  quote.showLoading('loadServerList')
  expect(view.reasons).toEqual(['loginServer', 'loadServerList'])
  quote.hideLoading('loginServer')
  expect(view.reasons).toEqual(['loadServerList'])
})

test('the full panel is made when it is shown for the first time', () => {
  const quote = new PanelQuote()
  const panel = new FakePanel()
  quote.makeLoadingPanel = () => panel
  quote.setLoadingPercent(50)
  expect(quote.getLoadingPercent()).toBe(0)
  quote.showLoadingPanel()
  quote.setLoadingPercent(50)
  expect([panel.isShown, quote.getLoadingPercent()]).toEqual([true, 50])
  quote.hideLoadingPanel()
  expect(panel.isShown).toBe(false)
})
