import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    environment: 'node',
    include: ['src/**/*.test.ts', 'sandbox/**/*.test.ts', 'tests/**/*.test.ts'],
    // The game's traces are read only where something went wrong.
    silent: 'passed-only',
    setupFiles: ['tests/support/setup.ts'],
  },
})
