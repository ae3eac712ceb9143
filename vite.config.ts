import { defineConfig } from 'vite'

export default defineConfig({
  // Relative, so that the built client can lie in any folder of a web server.
  base: './',
  build: {
    target: 'es2022',
    // In kilobytes before compression: what the login needs comes as one script.
    chunkSizeWarningLimit: 2000,
  },
})
