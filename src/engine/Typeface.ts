import { DOMAdapter } from 'pixi.js'

/** The default font of the game first, then what phones and computers have for Chinese. */
const SYSTEM_FONTS = [
  'Microsoft YaHei',
  'PingFang SC',
  'Hiragino Sans GB',
  'Noto Sans CJK SC',
  'Noto Sans SC',
  'Source Han Sans SC',
  'WenQuanYi Micro Hei',
]

/** Letters are measured large, so that no device rounds their widths in its own way. */
const MEASURED_SIZE = 100

/** Chinese letters and the signs that go with them are as wide as high, in every font. */
export function isSquare(letter: string) {
  const code = letter.length === 1 ? letter.charCodeAt(0) : 0
  return (code >= 0x3000 && code <= 0x9fff) || (code >= 0xff01 && code <= 0xff60)
}

/** A font of the system with the widths of its letters. */
export class Typeface {
  private static readonly known = new Map<string, Typeface>()
  private static pen: CanvasRenderingContext2D | null = null

  /** The value of a 'font' style without the size. */
  readonly family: string
  readonly id = Typeface.known.size
  private readonly widths = new Map<string, number>()

  private constructor(name: string) {
    const names = name && !SYSTEM_FONTS.includes(name) ? [name, ...SYSTEM_FONTS] : SYSTEM_FONTS
    this.family = `${names.map(each => `"${each}"`).join(', ')}, sans-serif`
  }

  static of(name: string) {
    let face = Typeface.known.get(name)
    if (!face) {
      face = new Typeface(name)
      Typeface.known.set(name, face)
    }
    return face
  }

  /** How far a letter moves the pen, as a part of the font size. */
  widthOf(letter: string) {
    if (isSquare(letter)) return 1
    const known = this.widths.get(letter)
    if (known !== undefined) return known
    const width = this.measure(letter, MEASURED_SIZE).width / MEASURED_SIZE
    this.widths.set(letter, width)
    return width
  }
  measure(letter: string, pixelSize: number) {
    Typeface.pen ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as CanvasRenderingContext2D
    Typeface.pen.font = `${pixelSize}px ${this.family}`
    return Typeface.pen.measureText(letter)
  }
}
