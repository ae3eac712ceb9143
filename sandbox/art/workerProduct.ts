import type { Product } from '../Product'
import type { PictureKind } from './encode'
import { runJob } from './workers'

const sourceOf = (module: string) => `sandbox/art/${module}.ts`

/**
 * A product whose files come from an exported function (`operation`) of a module in this folder, which a worker calls.
 * It is made again when the module's code or the arguments change. So a module that draws must not import the content's
 * tables: every new row would draw everything again.
 */
export function workerProduct(
  name: string,
  module: string,
  operation: string,
  ...args: readonly unknown[]
): Product {
  return {
    name,
    sources: [sourceOf(module)],
    parameters: [operation, args],
    make: () => runJob({ module, operation, arguments: args }),
  }
}

/** A product of one picture file. The operation returns a canvas. */
export function pictureProduct(
  path: string,
  kind: PictureKind,
  module: string,
  operation: string,
  ...args: readonly unknown[]
): Product {
  const file = workerProduct(path, 'pictureFile', 'makePictureFile', path, kind, module, operation, ...args)
  return { ...file, sources: [...file.sources, sourceOf(module)] }
}
