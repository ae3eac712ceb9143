import type { Product } from '../Product'

const ids = 'sandbox/content/ids.ts'
const brushes = ['paint', 'palette', 'glyphs', 'atlas'].map(name => `sandbox/art/${name}.ts`)
const solids = ['sandbox/art/solid', 'sandbox/art/figures', ids]

/** All pictures and sounds of the game. Their code is loaded only when something must be drawn anew. */
export const artProducts: Product[] = [
  {
    name: 'interface',
    sources: [...brushes, ...solids, 'sandbox/art/interface', 'sandbox/art/pictures/portraits.ts'],
    make: async () => (await import('./interface/interface')).makeInterface(),
  },
  {
    name: 'goods',
    sources: [...brushes, ids, 'sandbox/art/pictures/goods.ts', 'sandbox/art/interface/shapes.ts'],
    make: async () => (await import('./pictures/goods')).makeGoods(),
  },
  {
    name: 'pictures',
    sources: [...brushes, ...solids, 'sandbox/art/pictures', 'sandbox/art/interface'],
    make: async () => (await import('./pictures/pictures')).makePictures(),
  },
  {
    name: 'figures',
    sources: [...brushes, ...solids, 'sandbox/art/workers.ts'],
    make: async () => (await import('./figures/figures')).makeFigures(),
  },
  {
    name: 'maps',
    sources: [
      ...brushes,
      ids,
      'sandbox/content/places.ts',
      'sandbox/content/maps',
      'sandbox/art/maps',
      'sandbox/art/solid',
      'sandbox/art/workers.ts',
    ],
    make: async () => (await import('./maps/maps')).makeMaps(),
  },
  {
    name: 'effects',
    sources: [
      ...brushes,
      ...solids,
      'sandbox/art/effects',
      'sandbox/art/interface/shapes.ts',
      'sandbox/art/maps/buildings.ts',
      'sandbox/art/maps/nature.ts',
      'sandbox/art/workers.ts',
    ],
    make: async () => (await import('./effects/sheets')).makeEffects(),
  },
  {
    name: 'sounds',
    sources: ['sandbox/art/sounds', 'sandbox/art/paint.ts', 'sandbox/art/workers.ts', ids],
    make: async () => (await import('./sounds/sounds')).makeSounds(),
  },
]
