import type { Product } from '../Product'
import type { Form } from './encode'
import { draw } from './workers'

const fileOf = (module: string) => `sandbox/art/${module}.ts`

/**
 * What a worker makes for itself: an operation of a module of this folder answers with files. It is made anew when the
 * code changes, or what it is given. So no module that draws may import the tables of what there is.
 */
export function drawn(
  name: string,
  module: string,
  operation: string,
  ...given: readonly unknown[]
): Product {
  return {
    name,
    sources: [fileOf(module)],
    given: [operation, given],
    make: () => draw({ module, operation, arguments: given }),
  }
}

/** One picture file: the operation answers with a canvas. */
export function drawnPicture(
  path: string,
  form: Form,
  module: string,
  operation: string,
  ...given: readonly unknown[]
): Product {
  const file = drawn(path, 'pictureFile', 'makePictureFile', path, form, module, operation, ...given)
  return { ...file, sources: [...file.sources, fileOf(module)] }
}
