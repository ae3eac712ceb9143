import type { Product } from '../Product'
import type { PictureKind } from './encode'
import { runJob } from './workers'

const sourceOf = (module: string) => `sandbox/art/${module}.ts`

/**
 * One or more files that a worker makes by calling an exported function of a module in this folder. They are made again
 * when the module's code or the arguments change. So a module that draws must not import the content's tables: every
 * new row would draw everything again.
 */
export function workerProduct(
  name: string,
  module: string,
  functionName: string,
  ...args: readonly unknown[]
): Product {
  return {
    name,
    sources: [sourceOf(module)],
    parameters: [functionName, args],
    make: () => runJob({ module, functionName, arguments: args }),
  }
}

/** A single picture file. A worker calls the function, which draws the picture and returns its canvas. */
export function pictureProduct(
  path: string,
  kind: PictureKind,
  module: string,
  functionName: string,
  ...args: readonly unknown[]
): Product {
  const file = workerProduct(
    path,
    'pictureFile',
    'makePictureFile',
    path,
    kind,
    module,
    functionName,
    ...args,
  )
  return { ...file, sources: [...file.sources, sourceOf(module)] }
}
