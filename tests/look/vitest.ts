import { chai, JestAsymmetricMatchers, JestChaiExpect, JestExtend } from '@vitest/expect'
import { fn, spyOn } from '@vitest/spy'

/** What a play uses of the test runner, inside a page: the page knows the tests, and runs one of them. */

chai.use(JestExtend)
chai.use(JestChaiExpect)
chai.use(JestAsymmetricMatchers)

export const { expect } = chai
export const vi = { fn, spyOn }
export const tests = new Map<string, () => Promise<unknown>>()

export function test(name: string, run: () => Promise<unknown>) {
  tests.set(name, run)
}
