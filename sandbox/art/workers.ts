import { availableParallelism } from 'node:os'
import { isMainThread, parentPort, Worker } from 'node:worker_threads'

/** What can be drawn beside the main thread: a module of this folder, its operation and the arguments. */
export interface Job {
  module: string
  operation: string
  arguments: readonly unknown[]
}

type Files = Map<string, Uint8Array>

/** Does jobs on all cores; each answers with files by their path. The longest should come first. */
export async function drawAll(jobs: readonly Job[]): Promise<Files> {
  const files: Files = new Map()
  const waiting = [...jobs]
  const count = Math.min(jobs.length, availableParallelism())
  await Promise.all(Array.from({ length: count }, () => serve(waiting, files)))
  return files
}

/** Workers do not inherit the loader for TypeScript; this brings it along. */
const start = `import(${JSON.stringify(import.meta.resolve('tsx/esm/api'))})
  .then(loader => { loader.register(); return import(${JSON.stringify(import.meta.url)}) })`

/** One worker takes jobs until none is left. */
function serve(waiting: Job[], files: Files) {
  return new Promise<void>((resolve, reject) => {
    const worker = new Worker(start, { eval: true, execArgv: [] })
    const next = () => {
      const job = waiting.shift()
      if (job) return worker.postMessage(job)
      worker.terminate().then(() => resolve(), reject)
    }
    worker.on('error', reject)
    worker.on('message', (made: Files) => {
      for (const [path, bytes] of made) files.set(path, bytes)
      next()
    })
    next()
  })
}

if (!isMainThread) {
  parentPort?.on('message', async ({ module, operation, arguments: given }: Job) => {
    const { [operation]: draw } = (await import(module)) as Record<
      string,
      (...given: readonly unknown[]) => Files
    >
    parentPort?.postMessage(await draw!(...given))
  })
}
