import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

/** A browser needs the machine for itself, or nearly so. */
const inBrowser = ['tests/engine/scene.test.ts', 'tests/play/{bootPage,map,troubles,*InBrowser}.test.ts']

/** The story, the copies and the events are played on a phone's line, too, but for what needs the very second. */
const onSlowLine = {
  include: ['src/features/{tasks/story,copy,events}/**/*.play.ts'],
  exclude: ['**/calendar.play.ts'],
}

export default defineConfig({
  // The renderer as one file: a thousand small ones take longer to read than most tests to run.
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
      name: 'found-files',
      // What a pattern finds changes without the file that has the pattern.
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
        test: { name: 'line', ...onSlowLine, env: { LINE: '300' } },
      },
      {
        extends: true,
        test: { name: 'browser', include: inBrowser, maxWorkers: 3, sequence: { groupOrder: 1 } },
      },
    ],
    // The game's traces are read only where something went wrong.
    silent: 'passed-only',
    // Without a device nothing is kept, which looks like the cause of whatever failed.
    onConsoleLog: line => !line.includes('is forgotten when the page closes'),
    // No test asserts a time, and a busy machine is no fault.
    testTimeout: 240_000,
    hookTimeout: 240_000,
    // Each file has the game for itself all the same; see `fresh.ts`.
    isolate: false,
    setupFiles: ['tests/support/fresh.ts', 'tests/support/setup.ts'],
    experimental: { fsModuleCache: true, fsModuleCachePath: '.cache/vitest' },
  },
})
