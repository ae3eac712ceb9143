/** The main colours of the game: ink, jade, gold, parchment and cinnabar. */
export const palette = {
  ink: '#0b1618',
  inkDeep: '#050b0d',
  inkJade: '#132a2a',
  slate: '#24403f',
  jadeDark: '#14514a',
  jade: '#2c8f7c',
  jadeLight: '#7fdcc0',
  jadePale: '#d3f7e6',
  goldDark: '#7a4d17',
  gold: '#d6a043',
  goldLight: '#f8e1a0',
  goldPale: '#fff7d8',
  parchment: '#efe1c2',
  parchmentDark: '#c7ab78',
  cinnabar: '#b93a2b',
  cinnabarDark: '#6a1a16',
  violet: '#8d5fd0',
  azure: '#3d86d8',
  ash: '#7d8683',
  ashDark: '#3b4443',
} as const

export type Hue = 'gold' | 'jade' | 'cinnabar' | 'violet' | 'azure' | 'ash' | 'parchment'

/** A light, a middle and a dark tone of each colour, for everything that is lit from the upper left. */
export const tones: Record<Hue, readonly [light: string, middle: string, dark: string]> = {
  gold: [palette.goldPale, palette.gold, palette.goldDark],
  jade: [palette.jadePale, palette.jade, palette.jadeDark],
  cinnabar: ['#ffd2a8', palette.cinnabar, palette.cinnabarDark],
  violet: ['#f0dcff', palette.violet, '#3d2470'],
  azure: ['#e2f5ff', palette.azure, '#173f78'],
  ash: ['#e4e8e5', palette.ash, palette.ashDark],
  parchment: ['#fffaea', palette.parchment, palette.parchmentDark],
}
