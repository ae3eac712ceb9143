import type { Product } from '../Product'
import type { PictureKind } from './encode'
import type { Hue } from './palette'
import type { Weather } from './pictures/backgrounds'
import type { PosterIcon } from './pictures/gifts'
import { pictureProduct } from './workerProduct'

/**
 * How a single picture is made: the kind of file, and the module, its exported function and the arguments that draw it.
 */
export type Painting = readonly [
  kind: PictureKind,
  module: string,
  functionName: string,
  ...args: readonly unknown[],
]

/** Pictures by their path below `GameUI/`. */
export type Paintings = Readonly<Record<string, Painting>>

/** The background of a panel: a landscape of any size. The darker it is, the better text on it can be read. */
export const backdrop = (width: number, height: number, weather: Weather, darkness?: number): Painting => [
  'painting',
  'pictures/backgrounds',
  'backdrop',
  width,
  height,
  weather,
  darkness,
]

/** Words in the brush font, as carved gold by default. `size` is that of one character. */
export const title = (text: string, size: number, hue?: Hue): Painting => [
  'interface',
  'pictures/backgrounds',
  'title',
  text,
  size,
  hue,
]

/** A landscape with icons in front of it. */
export const poster = (
  width: number,
  height: number,
  weather: Weather,
  darkness: number,
  ...icons: readonly PosterIcon[]
): Painting => ['painting', 'pictures/gifts', 'poster', width, height, weather, darkness, icons]

/** Words over a landscape, with an icon beside them. */
export const banner = (
  width: number,
  height: number,
  text: string,
  weather: Weather,
  glyph: string,
): Painting => ['painting', 'pictures/gifts', 'banner', width, height, text, weather, glyph]

export function productsOf(paintings: Paintings): Product[] {
  return Object.entries(paintings).map(([path, painting]) => pictureProduct(`GameUI/${path}`, ...painting))
}
