import { expect, test } from 'vitest'
import type { ClaimState } from '../../ui/common/showClaim'
import { ClaimOrder } from './ClaimOrder'

test('rewards stay in place while the player can claim another one that he sees', () => {
  const states: Record<string, ClaimState> = { A: 'claimed', B: 'unearned', C: 'ready', D: 'ready' }
  const order = new ClaimOrder((item: string) => states[item]!)
  const sort = (changes: typeof states = {}) => {
    Object.assign(states, changes)
    return order.sort(['A', 'B', 'C', 'D']).join('')
  }
  expect(sort()).toBe('CDBA')
  expect(sort({ C: 'claimed' })).toBe('CDBA')
  expect(sort({ D: 'claimed' })).toBe('BACD')
  expect(sort({ B: 'claimed' })).toBe('ABCD')
  expect(sort({ D: 'ready' }), 'a reward that can now be claimed comes first').toBe('DABC')
})
