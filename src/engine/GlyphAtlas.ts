import { BufferImageSource, DOMAdapter, Texture } from 'pixi.js'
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
const SHEET_WIDTH = 1024

interface Row {
  top: number
  height: number
  x: number
}

/** A letter on the sheet and its place in the atlas. */
interface Waiting {
  from: number
  x: number
  y: number
  width: number
  height: number
}

/**
 * Every letter on the screen once, at the size at which it is shown, in one texture. When the texture is full
 * it starts anew with what is on the screen then: who holds letters of an older generation asks again.
 */
export class GlyphAtlas {
  /** Grows with every new start. */
  generation = 1
  private readonly pixels = new Uint8Array(SIZE * SIZE)
  readonly texture = new Texture({
    source: new BufferImageSource({
      resource: this.pixels,
      width: SIZE,
      height: SIZE,
      format: 'r8unorm',
      alphaMode: 'premultiplied-alpha',
    }),
  })

  private pixelsPerPoint = 1
  private readonly glyphs = new Map<string, Glyph | null>()
  private rows: Row[] = []
  private bottom = 0
  private changedFrom = Number.POSITIVE_INFINITY
  private changedTo = 0
  private pen: CanvasRenderingContext2D | null = null
  private sheetEnd = 0
  private readonly waiting: Waiting[] = []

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
    this.takeFromSheet()
    if (this.changedTo === 0) return
    this.texture.source.update(this.changedFrom * SIZE, this.changedTo * SIZE)
    this.changedFrom = Number.POSITIVE_INFINITY
    this.changedTo = 0
  }

  /** Forgets every letter. */
  startAnew() {
    this.generation++
    this.clearSheet()
    this.glyphs.clear()
    this.rows = []
    this.bottom = 0
    this.changedFrom = Number.POSITIVE_INFINITY
    this.changedTo = 0
    this.pixels.fill(0)
  }

  /** On the sheet first, from which 'upload' takes all new letters at once. */
  private draw(letter: string, face: Typeface, pixelSize: number, rim: number): Glyph | null {
    const pen = this.preparePen(pixelSize, face)
    const box = isSquare(letter) ? measureSquare(pixelSize) : measure(pen, letter)
    if (box.right <= box.left || box.top <= box.bottom) return null
    const margin = MARGIN + Math.ceil(rim)
    const left = box.left - margin
    const right = box.right + margin
    const bottom = box.bottom - margin
    const top = box.top + margin
    const width = right - left
    const height = top - bottom
    if (this.sheetEnd + width > SHEET_WIDTH) this.takeFromSheet()
    const place = this.findPlace(width, height)
    if (!place) return null
    pen.fillText(letter, this.sheetEnd - left, top)
    if (rim > 0) {
      pen.lineWidth = rim * 2
      pen.strokeText(letter, this.sheetEnd - left, top)
    }
    this.waiting.push({ from: this.sheetEnd, width, height, ...place })
    this.sheetEnd += width
    return {
      left,
      bottom,
      right,
      top,
      u0: place.x / SIZE,
      v0: place.y / SIZE,
      u1: (place.x + width) / SIZE,
      v1: (place.y + height) / SIZE,
    }
  }

  /** A sheet that is high enough for the letters. */
  private preparePen(pixelSize: number, face: Typeface) {
    const height = Math.ceil(pixelSize * 2)
    if (!this.pen || this.pen.canvas.height < height) {
      this.takeFromSheet()
      const sheet = DOMAdapter.get().createCanvas(SHEET_WIDTH, height)
      this.pen = sheet.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
      this.pen.fillStyle = this.pen.strokeStyle = '#fff'
      this.pen.lineJoin = 'round'
    }
    this.pen.font = `${pixelSize}px ${face.family}`
    return this.pen
  }

  private findPlace(width: number, height: number) {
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
    const place = { x: row.x, y: row.top }
    row.x += width + GAP
    return place
  }

  /** Copies the letters that were drawn since the last time to their places. */
  private takeFromSheet() {
    if (this.waiting.length === 0) return
    const height = Math.max(...this.waiting.map(letter => letter.height))
    const sheet = this.pen!.getImageData(0, 0, this.sheetEnd, height).data
    for (const letter of this.waiting) this.copy(sheet, letter)
    this.clearSheet()
  }

  private clearSheet() {
    this.pen?.clearRect(0, 0, SHEET_WIDTH, this.pen.canvas.height)
    this.sheetEnd = 0
    this.waiting.length = 0
  }

  /** A coloured letter, such as a face, is kept by its brightness. */
  private copy(sheet: Uint8ClampedArray, { from, x, y, width, height }: Waiting) {
    for (let row = 0; row < height; row++) {
      let into = (y + row) * SIZE + x
      for (let i = (row * this.sheetEnd + from) * 4, end = i + width * 4; i < end; i += 4) {
        const brightness = sheet[i]! * 0.3 + sheet[i + 1]! * 0.6 + sheet[i + 2]! * 0.1
        this.pixels[into++] = (brightness * sheet[i + 3]!) / 255 + 0.5
      }
    }
    this.changedFrom = Math.min(this.changedFrom, y)
    this.changedTo = Math.max(this.changedTo, y + height)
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

function measure(pen: CanvasRenderingContext2D, letter: string) {
  const box = pen.measureText(letter)
  return {
    left: Math.floor(-box.actualBoundingBoxLeft),
    right: Math.ceil(box.actualBoundingBoxRight),
    top: Math.ceil(box.actualBoundingBoxAscent),
    bottom: Math.floor(-box.actualBoundingBoxDescent),
  }
}

/** The one that all labels share. */
export const glyphs = new GlyphAtlas()
