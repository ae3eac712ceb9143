import { buildContent } from './build'
import { buildClient } from './client'
import { Clock } from './server/Clock'
import { fileServer } from './server/fileServer'
import { type FileServer, startSandbox } from './server/Sandbox'

/** How often the world's time moves on, in milliseconds. */
const BEAT = 50

const PORT = Number(process.env.PORT ?? 8640)

await buildContent()

const clock = new Clock()
setInterval(() => clock.advanceTo(Date.now()), BEAT)

if (process.argv.includes('--dev')) await serveSources()
else await serve(fileServer(await buildClient()))

async function serve(files: FileServer) {
  const sandbox = await startSandbox({ port: PORT, clock, files }).catch(error => {
    if (error.code !== 'EADDRINUSE') throw error
    return startSandbox({ clock, files })
  })
  console.log(`\n  The game is at ${sandbox.url}\n`)
  return sandbox
}

/** The page reloads itself as its sources change. */
async function serveSources() {
  const { createServer } = await import('vite')
  let files: FileServer = (_request, response) => response.writeHead(503).end()
  const { http } = await serve((request, response) => files(request, response))
  const vite = await createServer({ appType: 'spa', server: { middlewareMode: true, hmr: { server: http } } })
  files = (request, response) => vite.middlewares(request, response)
}
