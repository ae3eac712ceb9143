import {
  DOMAdapter,
  ExtensionType,
  extensions,
  type GlRenderingContext,
  type GlTexture,
  Texture,
  TextureSource,
} from 'pixi.js'
import type { TextureArea } from './Drawing'
import { isFullWidth, type Typeface } from './Typeface'

/** A letter in the atlas: the box in which it is drawn, and its place in the texture. */
export interface Glyph extends LetterBox, TextureArea {}

/** Width and height in pixels: room for some 2500 letters on a phone. */
const ATLAS_SIZE = 2048
/** Row heights are multiples of this, so that letters of similar height share a row. */
const ROW_STEP = 4
/** Pixels between two letters, so that a letter is not drawn with the edge of its neighbour. */
const GLYPH_GAP = 1

/** Pixels around a letter for its antialiased edge. */
const GLYPH_MARGIN = 1
const EMOJI = /\p{Extended_Pictographic}/u

// How far a Chinese letter reaches above and below the baseline, in font sizes
const FULL_WIDTH_ASCENT = 0.93
const FULL_WIDTH_DESCENT = 0.17

/** The pixels that a letter covers, from its start on the baseline, with y upwards. */
interface LetterBox {
  readonly left: number
  readonly bottom: number
  readonly right: number
  readonly top: number
}

/** A row of the atlas, filled up to `x`. */
interface Row {
  top: number
  height: number
  x: number
}

/** The atlas texture. Its pixels exist only on the GPU. */
class GlyphSource extends TextureSource {
  /** Holds the new letters in its upper left corner. */
  sheet: HTMLCanvasElement | null = null
  /** Where the new letters go in the atlas. */
  region = { x: 0, y: 0, width: 0, height: 0 }

  constructor(private readonly onTextureCreated: () => void) {
    super({ width: ATLAS_SIZE, height: ATLAS_SIZE, format: 'r8unorm', alphaMode: 'premultiplied-alpha' })
    this.uploadMethodId = 'glyphs'
  }

  /** Called by the renderer when the atlas has new letters, or when the GPU has no texture for it yet. */
  upload(texture: GlTexture, gl: GlRenderingContext) {
    const isCreated = texture.width === ATLAS_SIZE
    if (isCreated) this.copySheet(texture, gl)
    else this.createTexture(texture, gl)
  }

  /** Creates an empty texture. The new letters are not copied, because the atlas draws all letters again for it. */
  private createTexture(texture: GlTexture, gl: GlRenderingContext) {
    const { format, type, internalFormat } = texture
    gl.texImage2D(gl.TEXTURE_2D, 0, internalFormat, ATLAS_SIZE, ATLAS_SIZE, 0, format, type, null)
    texture.width = texture.height = ATLAS_SIZE
    this.onTextureCreated()
  }

  private copySheet({ format, type }: GlTexture, gl: GlRenderingContext) {
    const { x, y, width, height } = this.region
    if (this.sheet) gl.texSubImage2D(gl.TEXTURE_2D, 0, x, y, width, height, format, type, this.sheet)
  }
}

extensions.add({
  extension: { type: ExtensionType.TextureUploaderWebGL, name: 'glyphs' },
  upload: (source: GlyphSource, texture: GlTexture, gl: GlRenderingContext) => source.upload(texture, gl),
})

/**
 * One texture with every letter on the screen, drawn at the size at which it is shown. When the texture is full or
 * lost, the atlas is emptied and its generation grows: texts with glyphs of an older generation look them up again. No
 * canvas is read back, because browsers that protect their users from tracking forbid it.
 */
class GlyphAtlas {
  /** Grows each time the atlas is emptied. */
  generation = 1
  private readonly source = new GlyphSource(() => this.reset())
  readonly texture = new Texture({ source: this.source })

  private pixelsPerPoint = 1
  private readonly glyphs = new Map<string, Glyph | null>()
  private rows: Row[] = []
  /** Height of all rows together. */
  private bottom = 0

  // New letters of one row are drawn on a canvas, the sheet, until they are uploaded together.
  private sheet: CanvasRenderingContext2D | null = null
  private pendingRow: Row | null = null
  /** Where the left edge of the sheet lies in the atlas. */
  private sheetLeft = 0

  /** Device pixels per point of the design window. */
  get scale() {
    return this.pixelsPerPoint
  }
  set scale(value: number) {
    if (value === this.pixelsPerPoint) return
    this.pixelsPerPoint = value
    this.reset()
  }

  /** Draws the letter if it is new. Null for a letter without pixels, such as a space. `outline` is in pixels. */
  findGlyph(letter: string, face: Typeface, pixelSize: number, outline = 0) {
    const key = `${face.id}|${pixelSize}|${outline}|${letter}`
    const known = this.glyphs.get(key)
    if (known !== undefined) return known
    const glyph = this.drawGlyph(letter, face, pixelSize, outline)
    this.glyphs.set(key, glyph)
    return glyph
  }

  /** Sends new letters to the GPU. */
  upload() {
    const { pendingRow, sheet, sheetLeft } = this
    this.pendingRow = null
    if (!pendingRow || !sheet) return
    this.source.sheet = sheet.canvas
    this.source.region = {
      x: sheetLeft,
      y: pendingRow.top,
      width: pendingRow.x - sheetLeft,
      height: pendingRow.height,
    }
    this.source.update()
  }

  /** Forgets every letter. */
  reset() {
    this.generation++
    this.glyphs.clear()
    this.rows = []
    this.bottom = 0
    this.pendingRow = null
  }

  private drawGlyph(letter: string, face: Typeface, pixelSize: number, outline: number): Glyph | null {
    const inner = isFullWidth(letter) ? measureFullWidth(pixelSize) : measureLetter(letter, face, pixelSize)
    if (inner.right <= inner.left || inner.top <= inner.bottom) return null
    const box = addMargin(inner, GLYPH_MARGIN + Math.ceil(outline))
    const width = box.right - box.left
    const height = box.top - box.bottom
    const row = this.findRow(width, height)
    if (!row) return null
    const { x } = row
    const sheet = this.prepareSheet(row)
    const xOnSheet = x - this.sheetLeft
    sheet.font = `${pixelSize}px ${face.family}`
    drawLetter(sheet, letter, xOnSheet - box.left, box.top, outline)
    if (EMOJI.test(letter)) desaturate(sheet, xOnSheet, width, height)
    row.x += width + GLYPH_GAP
    return {
      ...box,
      u0: x / ATLAS_SIZE,
      v0: row.top / ATLAS_SIZE,
      u1: (x + width) / ATLAS_SIZE,
      v1: (row.top + height) / ATLAS_SIZE,
    }
  }

  /**
   * Returns the sheet, ready for new letters of this row. They are white on black: the brightness says how much of a pixel
   * a letter covers.
   */
  private prepareSheet(row: Row) {
    if (this.sheet && row === this.pendingRow) return this.sheet
    this.upload()
    const hasRoom = this.sheet !== null && this.sheet.canvas.height >= row.height
    const sheet = hasRoom ? this.sheet! : makeLetterSheet(row.height)
    sheet.fillStyle = '#000'
    sheet.fillRect(0, 0, ATLAS_SIZE - row.x, row.height)
    sheet.fillStyle = '#fff'
    sheet.strokeStyle = '#fff'
    this.sheet = sheet
    this.pendingRow = row
    this.sheetLeft = row.x
    return sheet
  }

  /** Returns a row with room for a glyph, and empties a full atlas. Null if the glyph is too large for the atlas. */
  private findRow(width: number, height: number) {
    const rowHeight = Math.ceil((height + GLYPH_GAP) / ROW_STEP) * ROW_STEP
    const existing = this.rows.find(
      each => each.height === rowHeight && each.x + width + GLYPH_GAP <= ATLAS_SIZE,
    )
    if (existing) return existing
    const isTooLarge = rowHeight > ATLAS_SIZE || width + GLYPH_GAP > ATLAS_SIZE
    if (isTooLarge) return null
    const isFull = this.bottom + rowHeight > ATLAS_SIZE
    if (isFull) this.reset()
    const row = { top: this.bottom, height: rowHeight, x: 0 }
    this.bottom += rowHeight
    this.rows.push(row)
    return row
  }
}

function makeLetterSheet(height: number) {
  const canvas = DOMAdapter.get().createCanvas(ATLAS_SIZE, height)
  const sheet = canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
  sheet.lineJoin = 'round'
  return sheet
}

function drawLetter(
  sheet: CanvasRenderingContext2D,
  letter: string,
  x: number,
  baseline: number,
  outline: number,
) {
  sheet.fillText(letter, x, baseline)
  if (outline === 0) return
  // Half of the line's width lies inside of the letter, so only the other half makes it bolder.
  sheet.lineWidth = outline * 2
  sheet.strokeText(letter, x, baseline)
}

/** Turns a coloured letter into its brightness. */
function desaturate(sheet: CanvasRenderingContext2D, x: number, width: number, height: number) {
  sheet.globalCompositeOperation = 'saturation'
  sheet.fillRect(x, 0, width, height)
  sheet.globalCompositeOperation = 'source-over'
}

function addMargin({ left, bottom, right, top }: LetterBox, margin: number): LetterBox {
  return { left: left - margin, bottom: bottom - margin, right: right + margin, top: top + margin }
}

/** Chinese letters fill their square, so they are not measured, which would take longer than drawing them. */
function measureFullWidth(pixelSize: number): LetterBox {
  return {
    left: 0,
    right: Math.ceil(pixelSize),
    top: Math.ceil(pixelSize * FULL_WIDTH_ASCENT),
    bottom: -Math.ceil(pixelSize * FULL_WIDTH_DESCENT),
  }
}

function measureLetter(letter: string, face: Typeface, pixelSize: number): LetterBox {
  const box = face.measure(letter, pixelSize)
  return {
    left: Math.floor(-box.actualBoundingBoxLeft),
    right: Math.ceil(box.actualBoundingBoxRight),
    top: Math.ceil(box.actualBoundingBoxAscent),
    bottom: Math.floor(-box.actualBoundingBoxDescent),
  }
}

/** The atlas that all labels share. */
export const glyphs = new GlyphAtlas()
