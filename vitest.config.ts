import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

/** Tests that start a browser. They run after the others and only three at a time, since each needs several cores. */
const inBrowser = ['tests/engine/scene.test.ts', 'tests/play/*InBrowser.test.ts']

/** Plays that run a second time on a slow phone connection. `calendar.play.ts` depends on exact seconds. */
const onSlowConnection = {
  include: ['src/features/{tasks/story,copy,events}/**/*.play.ts'],
  exclude: ['**/calendar.play.ts'],
}

export default defineConfig({
  // The renderer as a single file: loading its thousand modules takes longer than most tests.
  resolve: {
    alias: [
      {
        find: /^pixi\.js$/,
        replacement: fileURLToPath(new URL('node_modules/pixi.js/dist/pixi.mjs', import.meta.url)),
      },
    ],
  },
  plugins: [
    {
      name: 'uncached-globs',
      // Not cached: the files that `import.meta.glob` finds can change while the importing file stays the same.
      configureVitest: ({ experimental_defineCacheKeyGenerator }) =>
        experimental_defineCacheKeyGenerator(({ sourceCode }) =>
          sourceCode.includes('import.meta.glob') ? false : undefined,
        ),
    },
  ],
  test: {
    environment: 'node',
    projects: [
      {
        extends: true,
        test: { name: 'game', include: ['{src,sandbox,tests}/**/*.{test,play}.ts'], exclude: inBrowser },
      },
      {
        extends: true,
        test: { name: 'slow', ...onSlowConnection, env: { LATENCY: '300' } },
      },
      {
        extends: true,
        test: { name: 'browser', include: inBrowser, maxWorkers: 3, sequence: { groupOrder: 1 } },
      },
    ],
    // The game's log is printed only for tests that fail.
    silent: 'passed-only',
    // Node.js has no local storage. This warning would look like the cause of every failure.
    onConsoleLog: line => !line.includes('is forgotten when the page closes'),
    // Long, so that a busy machine fails no test. No test depends on them.
    testTimeout: 240_000,
    hookTimeout: 240_000,
    // Test files share a process, but `fresh.ts` gives each its own modules.
    isolate: false,
    setupFiles: ['tests/support/fresh.ts', 'tests/support/setup.ts'],
    experimental: { fsModuleCache: true, fsModuleCachePath: '.cache/vitest' },
  },
})
