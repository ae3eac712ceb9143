import { vi } from 'vitest'
import { facade } from '../../src/core/roots'

/** The quick tips that the player would read from now on. */
export function hearTips() {
  const tips: string[] = []
  vi.spyOn(facade.tipsManager.quickTip, 'show').mockImplementation(text => {
    if (text) tips.push(text)
  })
  return tips
}
