import type { Canvas } from '@napi-rs/canvas'
import { encode, type Form } from './encode'

type Painter = (...given: readonly unknown[]) => Canvas

/** A picture that an operation of a module of this folder paints, under its path. */
export async function makePictureFile(
  path: string,
  form: Form,
  module: string,
  operation: string,
  ...given: readonly unknown[]
) {
  const { [operation]: paint } = (await import(`./${module}`)) as Record<string, Painter>
  if (!paint) throw new Error(`${module} has no "${operation}", which ${path} needs`)
  return new Map([[path, await encode(paint(...given), form)]])
}
