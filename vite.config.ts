import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { defineConfig } from 'vite'

/**
 * A hash of the files in `public/`. They are requested with it, since their names stay the same when they change, and
 * browsers may cache them forever.
 */
const content = createHash('sha1')
for (const file of ['.cache/content.json', 'public/boot.js']) {
  if (existsSync(file)) content.update(readFileSync(file))
}
const contentHash = content.digest('hex').slice(0, 8)

export default defineConfig({
  // Relative addresses: the built client can lie in any folder of a web server.
  base: './',
  build: {
    target: 'es2022',
    // In kilobytes. An interrupted download starts again from the beginning, so files should be small.
    chunkSizeWarningLimit: 512,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'renderer', test: /node_modules/, priority: 3 },
            // The scripts that the login needs. `base` imports nothing from `game`.
            { name: 'base', test: /src.(engine|net|data)/, tags: ['$initial'], priority: 2 },
            { name: 'game', tags: ['$initial'], priority: 1 },
            // One file for all modules that several features share, instead of dozens of small ones.
            { name: 'shared', minShareCount: 2 },
          ],
        },
      },
    },
  },
  plugins: [
    {
      // When the development server restarts, a worker of Vite's client waits for it and then reloads the page.
      name: 'reload-after-restart',
      apply: 'serve',
      transformIndexHtml: html => html.replace("default-src 'self'", '$&; worker-src blob:'),
    },
    {
      // Leaves out the renderer's own touch events, accessibility and filters. The game does not use them, and the touch
      // events would search the whole scene at each touch.
      name: 'slim-renderer',
      load: id => (/pixi\.js.lib.environment-\w+.\w+All\.mjs$/.test(id) ? 'export {}' : undefined),
    },
    {
      // Only in a build: while the sources are served, files change, and browsers would keep the old ones.
      name: 'content-hash',
      apply: 'build',
      config: () => ({ define: { 'import.meta.env.VITE_CONTENT': JSON.stringify(contentHash) } }),
      transformIndexHtml: html => html.replace(/\/(boot\.js|res\/icon\.png)/g, `$&?${contentHash}`),
    },
  ],
})
