import { spawn } from 'node:child_process'
import { watch } from 'node:fs'
import { createServer, type ViteDevServer } from 'vite'
import type { FileServer, Sandbox } from './server/Sandbox'

/** Editors write a file in several steps, so a rebuild waits until nothing has changed for this long. */
const REBUILD_DELAY_MS = 200

/** Serves the sources for development. The page reloads itself when the client or its content changes. */
export async function serveSources(serve: (files: FileServer) => Promise<Sandbox>) {
  await buildContent()
  // Vite needs the server, and the server needs Vite for its files. Pages that ask for them earlier must wait.
  let setReady: (vite: ViteDevServer) => void
  const ready = new Promise<ViteDevServer>(resolve => (setReady = resolve))
  const { http } = await serve(async (request, response) => (await ready).middlewares(request, response))
  const vite = await createServer({ appType: 'spa', server: { middlewareMode: true, hmr: { server: http } } })
  setReady!(vite)
  watchContent(async () => {
    await buildContent()
    vite.ws.send({ type: 'full-reload' })
  })
}

function watchContent(rebuild: () => unknown) {
  let timer: NodeJS.Timeout
  for (const folder of ['sandbox/content', 'sandbox/art']) {
    watch(folder, { recursive: true }, () => {
      clearTimeout(timer)
      timer = setTimeout(rebuild, REBUILD_DELAY_MS)
    })
  }
}

/** Builds in a new process, since this one has already loaded the old sources. */
function buildContent() {
  return new Promise(resolve => {
    spawn('tsx sandbox/build.ts', { stdio: 'inherit', shell: true }).on('exit', resolve)
  })
}
