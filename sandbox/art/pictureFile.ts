import type { Canvas } from '@napi-rs/canvas'
import { encode, type PictureKind } from './encode'

type Painter = (...args: readonly unknown[]) => Canvas

/** Draws one picture with an exported function of a module in this folder, and returns it under its path. */
export async function makePictureFile(
  path: string,
  kind: PictureKind,
  module: string,
  functionName: string,
  ...args: readonly unknown[]
) {
  const { [functionName]: paint } = (await import(`./${module}`)) as Record<string, Painter>
  if (!paint) throw new Error(`${module} has no "${functionName}", which ${path} needs`)
  return new Map([[path, await encode(paint(...args), kind)]])
}
