import { DOMAdapter } from 'pixi.js'

/** The game's default font, then the Chinese fonts of common phones and computers. */
const SYSTEM_FONTS = [
  'Microsoft YaHei',
  'PingFang SC',
  'Hiragino Sans GB',
  'Noto Sans CJK SC',
  'Noto Sans SC',
  'Source Han Sans SC',
  'WenQuanYi Micro Hei',
]

/** Font size at which letters are measured: large, so that the rounding of a device hardly matters. */
const MEASURING_SIZE = 100

/** Chinese letters and their punctuation are as wide as they are high, in every font. */
export function isFullWidth(letter: string) {
  const code = letter.length === 1 ? letter.charCodeAt(0) : 0
  return (code >= 0x3000 && code <= 0x9fff) || (code >= 0xff01 && code <= 0xff60)
}

/** A system font, with the widths of its letters. */
export class Typeface {
  private static readonly cache = new Map<string, Typeface>()
  private static measurer: CanvasRenderingContext2D | null = null

  /** Font families as CSS writes them. */
  readonly family: string
  readonly id = Typeface.cache.size
  private readonly widths = new Map<string, number>()

  private constructor(name: string) {
    const names = name && !SYSTEM_FONTS.includes(name) ? [name, ...SYSTEM_FONTS] : SYSTEM_FONTS
    this.family = `${names.map(each => `"${each}"`).join(', ')}, sans-serif`
  }

  static of(name: string) {
    let face = Typeface.cache.get(name)
    if (!face) {
      face = new Typeface(name)
      Typeface.cache.set(name, face)
    }
    return face
  }

  /** The distance from this letter to the next one, in font sizes. */
  widthOf(letter: string) {
    if (isFullWidth(letter)) return 1
    const known = this.widths.get(letter)
    if (known !== undefined) return known
    const width = this.measure(letter, MEASURING_SIZE).width / MEASURING_SIZE
    this.widths.set(letter, width)
    return width
  }

  measure(letter: string, pixelSize: number) {
    Typeface.measurer ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as CanvasRenderingContext2D
    Typeface.measurer.font = `${pixelSize}px ${this.family}`
    return Typeface.measurer.measureText(letter)
  }
}
