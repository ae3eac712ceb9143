import { type FileServer, startSandbox } from './server/Sandbox'
import { addVeterans } from './server/veterans'

/** How often the world's time moves on, in milliseconds. */
const BEAT = 50
const PORT = Number(process.env.PORT ?? 8640)
/** This machine's own address opens the game to the network around it. */
const ADDRESS = process.env.ADDRESS || undefined

// What each way needs is loaded with it: whoever works on a layout does not want the world to start anew.
if (process.argv.includes('--dev')) await (await import('./serveSources')).serveSources(serve)
else await serveBuilt()

async function serveBuilt() {
  const { buildContent } = await import('./build')
  const { buildClient } = await import('./client')
  const { fileServer } = await import('./server/fileServer')
  await buildContent()
  await serve(fileServer(await buildClient()))
}

/** On another port when somebody plays on this one already. */
async function serve(files: FileServer) {
  const sandbox = await startSandbox({ host: ADDRESS, port: PORT, files }).catch(error => {
    if (error.code !== 'EADDRINUSE') throw error
    return startSandbox({ host: ADDRESS, files })
  })
  addVeterans(sandbox.world)
  let before = Date.now()
  setInterval(() => {
    const now = Date.now()
    sandbox.world.pass(now - before)
    before = now
  }, BEAT)
  console.log(`\n  The game is at ${sandbox.url}\n`)
  return sandbox
}
