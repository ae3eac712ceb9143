import type { Reporter, TestModule } from 'vitest/node'

/** Ends a test run with one line of counts that scripts can parse. */
export default class ClosingLine implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    const counts = { passed: 0, failed: 0, skipped: 0, pending: 0 }
    for (const module of modules) {
      for (const test of module.children.allTests()) counts[test.result().state]++
      // A file that fails to load has no tests, so it counts as one that failed.
      if (module.state() === 'failed' && module.children.size === 0) counts.failed++
    }
    console.log(`${counts.passed} passed, ${counts.failed} failed, ${counts.skipped} skipped`)
  }
}
