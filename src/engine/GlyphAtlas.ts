import {
  DOMAdapter,
  ExtensionType,
  extensions,
  type GlRenderingContext,
  type GlTexture,
  Texture,
  TextureSource,
} from 'pixi.js'
import { isSquare, type Typeface } from './Typeface'

/** A letter in the atlas; its place counts in pixels from the pen, upwards. */
export interface Glyph {
  readonly left: number
  readonly bottom: number
  readonly right: number
  readonly top: number
  readonly u0: number
  readonly v0: number
  readonly u1: number
  readonly v1: number
}

/** Room for some 2500 letters on a phone. */
const SIZE = 2048
/** Letters of about one size share a row. */
const ROW_STEP = 4
/** Between two letters, so that the edge of one is not read with the other. */
const GAP = 1

/** Around a letter, for its soft edge. */
const MARGIN = 1
/** Faces and the like, which bring their own colours. */
const COLORED = /\p{Extended_Pictographic}/u

interface Row {
  top: number
  height: number
  x: number
}

/** The atlas on the graphics card, which alone has it. */
class GlyphSource extends TextureSource {
  /** The letters that come next, from the sheet's corner on. */
  sheet: HTMLCanvasElement | null = null
  place = { x: 0, y: 0, width: 0, height: 0 }

  constructor(private readonly onBlank: () => void) {
    super({ width: SIZE, height: SIZE, format: 'r8unorm', alphaMode: 'premultiplied-alpha' })
    this.uploadMethodId = 'glyphs'
  }

  upload(texture: GlTexture, gl: GlRenderingContext) {
    const { format, type, internalFormat } = texture
    if (texture.width !== SIZE) {
      gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, SIZE, SIZE, 0, format, type, null)
      texture.width = texture.height = SIZE
      this.onBlank()
      return
    }
    const { x, y, width, height } = this.place
    if (this.sheet) gl.texSubImage2D(gl.TEXTURE_2D, 0, x, y, width, height, format, type, this.sheet)
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'glyphs' },
  upload: (source: GlyphSource, texture: GlTexture, gl: GlRenderingContext) => source.upload(texture, gl),
})

/**
 * Every letter on the screen once, at the size at which it is shown, in one texture. When the texture is full or lost
 * it starts anew with what is on the screen then: who holds letters of an older generation asks again. Nothing is read
 * back from a canvas, which browsers forbid that hide their players.
 */
class GlyphAtlas {
  /** Grows with every new start. */
  generation = 1
  private readonly source = new GlyphSource(() => this.startAnew())
  readonly texture = new Texture({ source: this.source })

  private pixelsPerPoint = 1
  private readonly glyphs = new Map<string, Glyph | null>()
  private rows: Row[] = []
  private bottom = 0
  /** Draws on the sheet what was added to a row and has not been sent so far. */
  private pen: CanvasRenderingContext2D | null = null
  private openRow: Row | null = null
  private sentTo = 0

  /** Pixels of the screen for a point of the design window: letters are drawn at the size at which they are shown. */
  get scale() {
    return this.pixelsPerPoint
  }
  set scale(value: number) {
    if (value === this.pixelsPerPoint) return
    this.pixelsPerPoint = value
    this.startAnew()
  }

  /** Fatter by a rim of that many pixels. Nothing for a letter that leaves no mark. */
  find(letter: string, face: Typeface, pixelSize: number, rim = 0) {
    const key = `${face.id}|${pixelSize}|${rim}|${letter}`
    const known = this.glyphs.get(key)
    if (known !== undefined) return known
    const glyph = this.draw(letter, face, pixelSize, rim)
    this.glyphs.set(key, glyph)
    return glyph
  }

  /** Sends new letters to the graphics card. */
  upload() {
    const { openRow, pen, sentTo } = this
    this.openRow = null
    if (!openRow || !pen) return
    this.source.sheet = pen.canvas
    this.source.place = { x: sentTo, y: openRow.top, width: openRow.x - sentTo, height: openRow.height }
    this.source.update()
  }

  /** Forgets every letter. */
  startAnew() {
    this.generation++
    this.glyphs.clear()
    this.rows = []
    this.bottom = 0
    this.openRow = null
  }

  private draw(letter: string, face: Typeface, pixelSize: number, rim: number): Glyph | null {
    const box = isSquare(letter) ? measureSquare(pixelSize) : measure(letter, face, pixelSize)
    if (box.right <= box.left || box.top <= box.bottom) return null
    const margin = MARGIN + Math.ceil(rim)
    const left = box.left - margin
    const right = box.right + margin
    const bottom = box.bottom - margin
    const top = box.top + margin
    const width = right - left
    const height = top - bottom
    const row = this.findRow(width, height)
    if (!row) return null
    const { x } = row
    const pen = this.preparePen(row)
    pen.font = `${pixelSize}px ${face.family}`
    pen.fillText(letter, x - this.sentTo - left, top)
    if (rim > 0) {
      pen.lineWidth = rim * 2
      pen.strokeText(letter, x - this.sentTo - left, top)
    }
    if (COLORED.test(letter)) this.takeColors(pen, x - this.sentTo, width, height)
    row.x += width + GAP
    return {
      left,
      bottom,
      right,
      top,
      u0: x / SIZE,
      v0: row.top / SIZE,
      u1: (x + width) / SIZE,
      v1: (row.top + height) / SIZE,
    }
  }

  /** The sheet shows what is new in one row. It is black, so that any colour says how much a letter covers. */
  private preparePen(row: Row) {
    if (this.pen && row === this.openRow) return this.pen
    this.upload()
    if (!this.pen || this.pen.canvas.height < row.height) {
      const sheet = DOMAdapter.get().createCanvas(SIZE, row.height)
      this.pen = sheet.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
      this.pen.lineJoin = 'round'
    }
    const { pen } = this
    pen.fillStyle = '#000'
    pen.fillRect(0, 0, SIZE - row.x, row.height)
    pen.fillStyle = pen.strokeStyle = '#fff'
    this.openRow = row
    this.sentTo = row.x
    return pen
  }

  /** Leaves the brightness. */
  private takeColors(pen: CanvasRenderingContext2D, x: number, width: number, height: number) {
    pen.globalCompositeOperation = 'saturation'
    pen.fillRect(x, 0, width, height)
    pen.globalCompositeOperation = 'source-over'
  }

  private findRow(width: number, height: number) {
    const rowHeight = Math.ceil((height + GAP) / ROW_STEP) * ROW_STEP
    let row = this.rows.find(each => each.height === rowHeight && each.x + width + GAP <= SIZE)
    if (!row) {
      if (this.bottom + rowHeight > SIZE) {
        if (rowHeight > SIZE || width + GAP > SIZE) return null
        this.startAnew()
      }
      row = { top: this.bottom, height: rowHeight, x: 0 }
      this.bottom += rowHeight
      this.rows.push(row)
    }
    return row
  }
}

/** Without measuring, which takes longer than drawing: a Chinese letter fills its square. */
function measureSquare(pixelSize: number) {
  return {
    left: 0,
    right: Math.ceil(pixelSize),
    top: Math.ceil(pixelSize * 0.93),
    bottom: -Math.ceil(pixelSize * 0.17),
  }
}

function measure(letter: string, face: Typeface, pixelSize: number) {
  const box = face.measure(letter, pixelSize)
  return {
    left: Math.floor(-box.actualBoundingBoxLeft),
    right: Math.ceil(box.actualBoundingBoxRight),
    top: Math.ceil(box.actualBoundingBoxAscent),
    bottom: Math.floor(-box.actualBoundingBoxDescent),
  }
}

/** The one that all labels share. */
export const glyphs = new GlyphAtlas()
