import type { Color } from '../engine/geometry'

const rgb = (r: number, g: number, b: number): Readonly<Color> => ({ r, g, b })

/** The game's colours. Fields that end in `Str` are for the markup of rich texts. */
export const ColorType = {
  white: rgb(255, 255, 255),
  green: rgb(0, 152, 0),
  lightGreen: rgb(0, 255, 0),
  lightGreenStr: '0x00FF00',
  nameBlue: rgb(0, 183, 238),
  blueStr: '0x00B7EE',
  namePurple: rgb(244, 60, 108),
  red: rgb(188, 32, 32),
  redStr: '0xBC2020',
  yellow: rgb(255, 244, 92),
  yellowStr: '0xFFF45C',
  purple: rgb(155, 13, 180),
  purpleStr: '0x9B0DB4',
  black: rgb(0, 0, 0),
  gray: rgb(70, 82, 95),
  smoke: rgb(110, 110, 110),
  orange: rgb(234, 110, 0),
  orangeStr: '0xEA6E00',
  system: rgb(241, 230, 210),
  behitWhite: rgb(160, 160, 160),
  darkGold: rgb(195, 171, 111),
  darkGoldStr: '0xC3AB6F',
  playerHit_color: rgb(239, 191, 77),
  petHit_color: rgb(242, 102, 33),
  beHit_color: rgb(234, 116, 129),
  addBlood_color: rgb(242, 102, 33),

  /** By item quality, 0 to 6. */
  itemColorList: [
    rgb(170, 184, 199),
    rgb(0, 152, 0),
    rgb(0, 138, 180),
    rgb(155, 13, 180),
    rgb(234, 110, 0),
    rgb(195, 172, 112),
    rgb(188, 32, 32),
  ] as readonly Readonly<Color>[],
  itemColorStrList: [
    '0xAAB8C7',
    '0x009800',
    '0x008AB4',
    '0x9B0DB4',
    '0xEA6E00',
    '0xC3AC70',
    '0xBC2020',
  ] as readonly string[],

  /** The colours of a boss's stacked hit point bars. */
  bossHpColorList: [
    rgb(255, 150, 0),
    rgb(0, 255, 0),
    rgb(200, 13, 255),
    rgb(255, 0, 30),
  ] as readonly Readonly<Color>[],

  getColorByQuality(quality: number) {
    return ColorType.itemColorList[quality]!
  },

  /** Rich text markup that shows a text in the colour of an item quality. */
  getColorStrByQuality(text: string, quality: number) {
    return `[${ColorType.itemColorStrList[quality]}]${text}[-]`
  },

  /** Reads "RRGGBB" and ignores any further characters. */
  stringToColor3b(text: string): Color {
    const part = (start: number) => Number.parseInt(text.slice(start, start + 2), 16)
    return { r: part(0), g: part(2), b: part(4) }
  },
} as const
