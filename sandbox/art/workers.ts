import { availableParallelism } from 'node:os'
import { isMainThread, parentPort, Worker } from 'node:worker_threads'

type Files = Map<string, Uint8Array>

/** What is drawn beside the main thread: a module of this folder, its operation and the arguments. */
export interface Job {
  module: string
  operation: string
  arguments: readonly unknown[]
}

interface Waiting {
  job: Job
  done(files: Files): void
  failed(error: unknown): void
}

/** All jobs stand in one queue, so that there is never more than one worker for each core. */
const queue: Waiting[] = []
let workers = 0

/** Answers with files by their path. */
export function draw(job: Job): Promise<Files> {
  const drawn = new Promise<Files>((done, failed) => queue.push({ job, done, failed }))
  if (workers < availableParallelism()) startWorker()
  return drawn
}

/** Workers do not inherit the loader for TypeScript; this brings it along. */
const start = () => `import(${JSON.stringify(import.meta.resolve('tsx/esm/api'))})
  .then(loader => { loader.register(); return import(${JSON.stringify(import.meta.url)}) })`

/** A worker takes jobs until none is left. */
function startWorker() {
  workers++
  const worker = new Worker(start(), { eval: true, execArgv: [] })
  let current: Waiting | undefined
  const next = () => {
    current = queue.shift()
    if (current) return worker.postMessage(current.job)
    workers--
    void worker.terminate()
  }
  worker.on('message', (files: Files) => {
    current?.done(files)
    next()
  })
  worker.on('error', error => {
    workers--
    current?.failed(error)
    if (queue.length > 0) startWorker()
  })
  next()
}

if (!isMainThread) {
  parentPort?.on('message', async ({ module, operation, arguments: given }: Job) => {
    const { [operation]: draw } = (await import(`./${module}`)) as Record<
      string,
      (...given: readonly unknown[]) => Files
    >
    parentPort?.postMessage(await draw!(...given))
  })
}
