import { BufferImageSource, DOMAdapter, Texture } from 'pixi.js'
import type { Typeface } from './Typeface'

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

const FIRST_SIZE = 1024
const LAST_SIZE = 2048
/** Letters of about one size share a row. */
const ROW_STEP = 4
/** Between two letters, so that the edge of one is not read with the other. */
const GAP = 1

interface Row {
  top: number
  height: number
  x: number
}

/**
 * Every letter on the screen once, at the size at which it is shown, in one texture. When the texture is full
 * it starts anew with what is on the screen then: who holds letters of an older generation asks again.
 */
export class GlyphAtlas {
  generation = 0
  texture!: Texture<BufferImageSource>

  private pixelsPerPoint = 1
  private size = FIRST_SIZE
  private pixels!: Uint8Array
  private readonly glyphs = new Map<string, Glyph | null>()
  private rows: Row[] = []
  private bottom = 0
  private changedFrom = Number.POSITIVE_INFINITY
  private changedTo = 0
  private pen: CanvasRenderingContext2D | null = null

  constructor() {
    this.startAnew()
  }

  /** Pixels of the screen for a point of the design window: letters are drawn at the size at which they are shown. */
  get scale() {
    return this.pixelsPerPoint
  }
  set scale(value: number) {
    if (value === this.pixelsPerPoint) return
    this.pixelsPerPoint = value
    this.startAnew()
  }

  /** Nothing for a letter that leaves no mark. */
  find(letter: string, face: Typeface, pixelSize: number) {
    const key = `${pixelSize}|${face.family}|${letter}`
    const known = this.glyphs.get(key)
    if (known !== undefined) return known
    const glyph = this.draw(letter, face, pixelSize)
    this.glyphs.set(key, glyph)
    return glyph
  }

  /** Sends new letters to the graphics card. */
  upload() {
    if (this.changedTo === 0) return
    this.texture.source.update(this.changedFrom * this.size, this.changedTo * this.size)
    this.changedFrom = Number.POSITIVE_INFINITY
    this.changedTo = 0
  }

  /** Forgets every letter. */
  startAnew() {
    this.generation++
    this.glyphs.clear()
    this.rows = []
    this.bottom = 0
    this.changedFrom = Number.POSITIVE_INFINITY
    this.changedTo = 0
    if (this.pixels?.length === this.size * this.size) {
      this.pixels.fill(0)
      return
    }
    this.texture?.destroy(true)
    this.pixels = new Uint8Array(this.size * this.size)
    this.texture = new Texture({
      source: new BufferImageSource({
        resource: this.pixels,
        width: this.size,
        height: this.size,
        format: 'r8unorm',
        alphaMode: 'no-premultiply-alpha',
      }),
    })
  }

  private draw(letter: string, face: Typeface, pixelSize: number): Glyph | null {
    const room = Math.ceil(pixelSize * 2)
    const pen = this.preparePen(room)
    pen.font = `${pixelSize}px ${face.family}`
    const box = pen.measureText(letter)
    const left = Math.floor(-box.actualBoundingBoxLeft) - 1
    const right = Math.ceil(box.actualBoundingBoxRight) + 1
    const top = Math.ceil(box.actualBoundingBoxAscent) + 1
    const bottom = Math.floor(-box.actualBoundingBoxDescent) - 1
    const width = right - left
    const height = top - bottom
    if (width <= 2 || height <= 2) return null
    pen.clearRect(0, 0, width, height)
    pen.fillText(letter, -left, top)
    const place = this.findPlace(width, height)
    if (!place) return null
    this.copy(pen.getImageData(0, 0, width, height).data, place.x, place.y, width, height)
    return {
      left,
      bottom,
      right,
      top,
      u0: place.x / this.size,
      v0: place.y / this.size,
      u1: (place.x + width) / this.size,
      v1: (place.y + height) / this.size,
    }
  }

  /** A canvas that is large enough for the letter. */
  private preparePen(room: number) {
    const known = this.pen
    if (known && known.canvas.width >= room) return known
    const canvas = DOMAdapter.get().createCanvas(room, room)
    const pen = canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
    pen.fillStyle = '#fff'
    this.pen = pen
    return pen
  }

  private findPlace(width: number, height: number) {
    const rowHeight = Math.ceil((height + GAP) / ROW_STEP) * ROW_STEP
    let row = this.rows.find(each => each.height === rowHeight && each.x + width + GAP <= this.size)
    if (!row) {
      if (this.bottom + rowHeight > this.size) {
        this.makeRoom()
        if (rowHeight > this.size || width + GAP > this.size) return null
      }
      row = { top: this.bottom, height: rowHeight, x: 0 }
      this.bottom += rowHeight
      this.rows.push(row)
    }
    const place = { x: row.x, y: row.top }
    row.x += width + GAP
    return place
  }

  private makeRoom() {
    this.size = Math.min(LAST_SIZE, this.size * 2)
    this.startAnew()
  }

  /** A coloured letter, such as a face, is kept by its brightness. */
  private copy(from: Uint8ClampedArray, x: number, y: number, width: number, height: number) {
    for (let row = 0; row < height; row++) {
      let into = (y + row) * this.size + x
      for (let i = row * width * 4, end = i + width * 4; i < end; i += 4) {
        const brightness = from[i]! * 0.3 + from[i + 1]! * 0.6 + from[i + 2]! * 0.1
        this.pixels[into++] = (brightness * from[i + 3]!) / 255
      }
    }
    this.changedFrom = Math.min(this.changedFrom, y)
    this.changedTo = Math.max(this.changedTo, y + height)
  }
}

/** The one that all labels share. */
export const glyphs = new GlyphAtlas()
