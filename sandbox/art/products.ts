import type { Product } from '../Product'

const base = [
  'sandbox/art/paint.ts',
  'sandbox/art/palette.ts',
  'sandbox/art/glyphs.ts',
  'sandbox/art/atlas.ts',
]

/** All pictures and sounds of the game. Their code is loaded only when something must be drawn anew. */
export const artProducts: Product[] = [
  {
    name: 'interface',
    sources: [...base, 'sandbox/art/interface'],
    make: async () => (await import('./interface/interface')).makeInterface(),
  },
  {
    name: 'pictures',
    sources: [...base, 'sandbox/art/pictures', 'sandbox/art/interface'],
    make: async () => (await import('./pictures/pictures')).makePictures(),
  },
  {
    name: 'figures',
    sources: [
      ...base,
      'sandbox/art/workers.ts',
      'sandbox/art/solid',
      'sandbox/art/figures',
      'sandbox/content/ids.ts',
    ],
    make: async () => (await import('./figures/figures')).makeFigures(),
  },
]
