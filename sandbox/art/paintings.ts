import type { Product } from '../Product'
import { drawnPicture } from './drawn'
import type { Form } from './encode'
import type { Hue } from './palette'
import type { Weather } from './pictures/backgrounds'

/** How a single picture comes about: how it is stored, and which operation of which module paints it from what. */
export type Painting = readonly [form: Form, module: string, operation: string, ...given: readonly unknown[]]

/** Pictures by their path below `GameUI/`. */
export type Paintings = Readonly<Record<string, Painting>>

/** Behind what a panel shows: a place of the world in any size. The darker, the better texts can be read on it. */
export const ground = (width: number, height: number, weather: Weather, darkness?: number): Painting => [
  'painting',
  'pictures/backgrounds',
  'ground',
  width,
  height,
  weather,
  darkness,
]

/** Words written with the brush, as carved gold by default; the size is that of a letter. */
export const title = (text: string, size: number, hue?: Hue): Painting => [
  'interface',
  'pictures/backgrounds',
  'title',
  text,
  size,
  hue,
]

type Sign = readonly [glyph: string, hue: Hue, x: number, y: number, size: number]

/** A place of the world with signs before it. */
export const poster = (
  width: number,
  height: number,
  weather: Weather,
  darkness: number,
  ...signs: readonly Sign[]
): Painting => ['painting', 'pictures/gifts', 'poster', width, height, weather, darkness, signs]

/** Words over a place of the world, and a sign beside them. */
export const banner = (
  width: number,
  height: number,
  text: string,
  weather: Weather,
  glyph: string,
): Painting => ['painting', 'pictures/gifts', 'banner', width, height, text, weather, glyph]

export function productsOf(paintings: Paintings): Product[] {
  return Object.entries(paintings).map(([path, painting]) => drawnPicture(`GameUI/${path}`, ...painting))
}
