import { vi } from 'vitest'
import { facade } from '../../src/core/roots'

/** Collects the quick tips that the client shows from now on. */
export function recordTips() {
  const tips: string[] = []
  vi.spyOn(facade.tipsManager.quickTip, 'show').mockImplementation(text => {
    if (text) tips.push(text)
  })
  return tips
}
