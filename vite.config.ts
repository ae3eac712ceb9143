import { defineConfig } from 'vitest/config'

export default defineConfig({
  // Relative, so that the built client can lie in any folder of a web server.
  base: './',
  build: {
    target: 'es2022',
    // In kilobytes before compression: what the login needs comes as one script.
    chunkSizeWarningLimit: 2000,
  },
  // The first play of a file reads the whole client, which takes a busy machine a while.
  test: { testTimeout: 20000 },
})
