import { availableParallelism } from 'node:os'
import { isMainThread, parentPort, Worker } from 'node:worker_threads'

type Files = Map<string, Uint8Array>

/** A call for a worker: an exported function of a module in this folder, and its arguments. */
export interface Job {
  module: string
  functionName: string
  arguments: readonly unknown[]
}

type ExportedFunction = (...args: readonly unknown[]) => Files | Promise<Files>

interface QueuedJob {
  job: Job
  done(files: Files): void
  failed(error: unknown): void
}

/** All jobs share one queue, so that there is at most one worker for each core. */
const queue: QueuedJob[] = []
let workerCount = 0

/** Lets a worker do the job, and returns its files by their path. */
export function runJob(job: Job): Promise<Files> {
  const drawn = new Promise<Files>((done, failed) => queue.push({ job, done, failed }))
  if (workerCount < availableParallelism()) startWorker()
  return drawn
}

/** The code that a worker starts with. It registers the loader for TypeScript, which workers do not inherit. */
const workerCode = () => `import(${JSON.stringify(import.meta.resolve('tsx/esm/api'))})
  .then(loader => { loader.register(); return import(${JSON.stringify(import.meta.url)}) })`

/** A worker takes jobs until the queue is empty. */
function startWorker() {
  workerCount++
  const worker = new Worker(workerCode(), { eval: true, execArgv: [] })
  let current: QueuedJob | undefined
  const takeNextJob = () => {
    current = queue.shift()
    if (current) return worker.postMessage(current.job)
    workerCount--
    void worker.terminate()
  }
  worker.on('message', (files: Files) => {
    current?.done(files)
    takeNextJob()
  })
  worker.on('error', error => {
    workerCount--
    current?.failed(error)
    if (queue.length > 0) startWorker()
  })
  takeNextJob()
}

if (!isMainThread) {
  parentPort?.on('message', async ({ module, functionName, arguments: args }: Job) => {
    const functions = (await import(`./${module}`)) as Record<string, ExportedFunction>
    parentPort?.postMessage(await functions[functionName]!(...args))
  })
}
