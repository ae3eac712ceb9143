import { chai, JestAsymmetricMatchers, JestChaiExpect, JestExtend } from '@vitest/expect'
import { fn, spyOn } from '@vitest/spy'

/**
 * Takes the place of vitest in a page, with everything that plays use. Tests are only registered here: the page runs
 * them one by one.
 */

chai.use(JestExtend)
chai.use(JestChaiExpect)
chai.use(JestAsymmetricMatchers)

export const { expect } = chai
export const vi = { fn, spyOn }
export const tests = new Map<string, () => Promise<unknown>>()

export function test(name: string, run: () => Promise<unknown>) {
  tests.set(name, run)
}
