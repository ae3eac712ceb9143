import { SourceMap } from 'node:module'
import { build, type Rolldown } from 'vite'

const SCRIPT = '/play.js'
const PAGE = `<!doctype html><meta charset="utf-8"><link rel="icon" href="data:,">
<style>html, body, #game { margin: 0; height: 100%; overflow: hidden; background: #000 }</style>
<div id="game"></div><script type="module" src="${SCRIPT}"></script>`

const root = process.cwd()
const pathOf = (file: string) => `${root}/tests/look/${file}`

/**
 * Bundles the client, the server and a play into one script with its page. `locate` replaces places in the script by
 * those in the sources.
 */
export async function bundlePlay(file: string) {
  const imports = [pathOf('page.ts'), file].map(path => `import ${JSON.stringify(path)}`)
  // The page waits for this flag. When it is set, all tests of the play are known. An error sets it as well (see
  // `openPlay`).
  imports.push('window.isLoaded = true')
  const result = await build({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    resolve: { alias: { vitest: pathOf('vitest.ts') } },
    define: { 'process.env.LATENCY': JSON.stringify(process.env.LATENCY ?? '0') },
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
  const files = new Map([
    ['/index.html', PAGE],
    [SCRIPT, script.code],
  ])
  return { files, locate: makeLocator(new SourceMap(JSON.parse(JSON.stringify(script.map)))) }
}

/** Returns a function that replaces places in the script, such as those in a stack, by those in the sources. */
const makeLocator = (map: SourceMap) => (text: string) =>
  text.replace(/http\S+?play\.js:(\d+):(\d+)/g, (place, line, column) => {
    const origin = map.findEntry(Number(line) - 1, Number(column) - 1)
    if (!('originalSource' in origin)) return place
    return `${origin.originalSource.replaceAll('../', '')}:${origin.originalLine + 1}`
  })
