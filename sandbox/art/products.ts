import type { Product } from '../Product'

/** What is drawn by workers is named here too, since nobody imports it. */
const drawnBy = (...modules: string[]) => modules.map(module => `sandbox/art/${module}.ts`)

/** All pictures and sounds of the game. Their code is loaded only when something must be drawn anew. */
export const artProducts: Product[] = [
  {
    name: 'figures',
    sources: drawnBy('figures/figures', 'figures/makeFigure'),
    make: async () => (await import('./figures/figures')).makeFigures(),
  },
  {
    name: 'maps',
    sources: drawnBy('maps/maps', 'maps/makeMap'),
    make: async () => (await import('./maps/maps')).makeMaps(),
  },
  {
    name: 'interface',
    sources: drawnBy('interface/interface'),
    make: async () => (await import('./interface/interface')).makeInterface(),
  },
  {
    name: 'pictures',
    sources: drawnBy('pictures/pictures', 'pictures/faces', 'pictures/cards', 'pictures/goods'),
    make: async () => (await import('./pictures/pictures')).makePictures(),
  },
  {
    name: 'effects',
    sources: drawnBy('effects/sheets', 'effects/effects'),
    make: async () => (await import('./effects/sheets')).makeEffects(),
  },
  {
    name: 'sounds',
    sources: drawnBy('sounds/sounds'),
    make: async () => (await import('./sounds/sounds')).makeSounds(),
  },
]
