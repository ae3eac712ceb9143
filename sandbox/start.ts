import { type FileServer, type Sandbox, startSandbox } from './server/Sandbox'
import { addVeterans } from './server/veterans'

/** Time between two updates of the world, in milliseconds. */
const TICK_MS = 50
const PORT = Number(process.env.PORT ?? 8640)
/** By default only this machine can reach the server. With the machine's own address the network around it can, too. */
const ADDRESS = process.env.ADDRESS || undefined

// Each mode imports only what it needs: `--dev` runs in `tsx watch`, which restarts the server when an imported file
// changes, and a new layout should not end the game.
if (process.argv.includes('--dev')) await (await import('./serveSources')).serveSources(serve)
else await serveBuiltClient()

async function serveBuiltClient() {
  const { buildContent } = await import('./build')
  const { buildClient } = await import('./client')
  const { fileServer } = await import('./server/fileServer')
  await buildContent()
  await serve(fileServer(await buildClient()))
}

async function serve(files: FileServer) {
  const sandbox = await startAtFreePort(files, PORT)
  addVeterans(sandbox.world)
  let before = Date.now()
  setInterval(() => {
    const now = Date.now()
    sandbox.world.passTime(now - before)
    before = now
  }, TICK_MS)
  console.log(`\n  The game is at ${sandbox.url}\n`)
  return sandbox
}

/**
 * Takes the next port if this one is in use, for instance by a second game. A random port would be another one after
 * each restart, and open pages would not find the server again.
 */
function startAtFreePort(files: FileServer, port: number): Promise<Sandbox> {
  return startSandbox({ host: ADDRESS, port, files }).catch(error => {
    if (error.code !== 'EADDRINUSE') throw error
    return startAtFreePort(files, port + 1)
  })
}
