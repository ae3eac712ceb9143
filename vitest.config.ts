import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

export default defineConfig({
  // The renderer as one file: a thousand small ones take longer to read than most tests to run.
  resolve: {
    alias: { 'pixi.js': fileURLToPath(new URL('node_modules/pixi.js/dist/pixi.mjs', import.meta.url)) },
  },
  test: {
    environment: 'node',
    include: ['{src,sandbox,tests}/**/*.{test,play}.ts'],
    // The game's traces are read only where something went wrong.
    silent: 'passed-only',
    // No test asserts a time, and a busy machine is no fault.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    setupFiles: ['tests/support/setup.ts'],
  },
})
