import { expect, test } from 'vitest'
import { type LoadingPanel, PanelQuote } from './PanelQuote'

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

test('the loading screen is created when it is first shown', () => {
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
