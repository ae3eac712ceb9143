import { SourceMap } from 'node:module'
import { build, type Rolldown } from 'vite'

const SCRIPT = '/play.js'
const PAGE = `<!doctype html><meta charset="utf-8"><link rel="icon" href="data:,">
<style>html, body, #game { margin: 0; height: 100%; overflow: hidden; background: #000 }</style>
<div id="game"></div><script type="module" src="${SCRIPT}"></script>`

const root = process.cwd()
const here = (file: string) => `${root}/tests/look/${file}`

/** The client, the server and a play as one script with its page, and the way from its lines back to the sources. */
export async function bundlePlay(file: string) {
  const imports = [here('page.ts'), file].map(path => `import ${JSON.stringify(path)}`)
  // Now the plays are known; an error on the way ends the wait for them, too.
  imports.push('window.isOver = true')
  const result = await build({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    resolve: { alias: { vitest: here('vitest.ts') } },
    define: { 'process.env.LINE': JSON.stringify(process.env.LINE ?? '0') },
    plugins: [
      {
        name: 'play',
        resolveId: id => (id === 'play' ? '\0play' : null),
        load: id => (id === '\0play' ? imports.join('\n') : null),
      },
    ],
    build: {
      write: false,
      minify: false,
      sourcemap: true,
      target: 'es2022',
      rollupOptions: { input: 'play', output: { codeSplitting: false } },
    },
  })
  const script = (result as Rolldown.RolldownOutput).output[0]
  const map = new SourceMap(JSON.parse(JSON.stringify(script.map)))
  const locate = (text: string) =>
    text.replace(/http\S+?play\.js:(\d+):(\d+)/g, (place, line, column) => {
      const origin = map.findEntry(Number(line) - 1, Number(column) - 1)
      if (!('originalSource' in origin)) return place
      return `${origin.originalSource.replaceAll('../', '')}:${origin.originalLine + 1}`
    })
  return {
    files: new Map([
      ['/index.html', PAGE],
      [SCRIPT, script.code],
    ]),
    locate,
  }
}
