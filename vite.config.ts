import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { defineConfig } from 'vite'

/** Changes with what lies in `public/`, whose files keep their names. */
const content = createHash('sha1')
for (const file of ['.cache/content.json', 'public/boot.js']) {
  if (existsSync(file)) content.update(readFileSync(file))
}
const contentNumber = content.digest('hex').slice(0, 8)

export default defineConfig({
  // Relative, so that the built client can lie in any folder of a web server.
  base: './',
  build: {
    target: 'es2022',
    // In kilobytes. What breaks off on a weak line begins anew, so no file is large.
    chunkSizeWarningLimit: 512,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'renderer', test: /node_modules/, priority: 3 },
            // What the login needs, in two parts of which the first knows nothing of the second.
            { name: 'base', test: /src.(engine|net|data)/, tags: ['$initial'], priority: 2 },
            { name: 'game', tags: ['$initial'], priority: 1 },
            // What several features use, not as dozens of crumbs.
            { name: 'shared', minShareCount: 2 },
          ],
        },
      },
    },
  },
  plugins: [
    {
      // What the renderer would load by itself: fingers, screen readers, filters. The game has no use for it, and it
      // would look through the whole scene at each touch.
      name: 'bare-renderer',
      load: id => (/pixi\.js.lib.environment-\w+.\w+All\.mjs$/.test(id) ? 'export {}' : undefined),
    },
    {
      // Not where the sources are served: they change, and browsers keep what is asked for with a number.
      name: 'content-number',
      apply: 'build',
      config: () => ({ define: { 'import.meta.env.VITE_CONTENT': JSON.stringify(contentNumber) } }),
      transformIndexHtml: html => html.replace('/boot.js', `/boot.js?${contentNumber}`),
    },
  ],
})
