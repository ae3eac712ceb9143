import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { Frame, FrameData } from '../../src/engine/Frame'
import type { Rect } from '../../src/engine/geometry'

/** Red, green and blue go up to 255, the opacity up to 1. */
export type Rgba = readonly [red: number, green: number, blue: number, opacity: number]

const ATLAS_FOLDER = 'public/res/GameUI'
/** Pictures that lie in no atlas. */
const PICTURE_FOLDER = `${ATLAS_FOLDER}/outPic`
const BOARD_PICTURE = /^(board|bar|btn)\//
/** Pictures that are stretched from their middle, so they show its colour nearly everywhere. */
const STRETCHED_PICTURE = /^(board\/(?!ui_shade)|bar|btn)/
/** Pictures up to this height, in pixels, are dividing lines, on which no text stands. */
const LINE_HEIGHT = 4

interface Picture {
  data: Uint8ClampedArray
  /** The width of the whole file, in pixels. */
  width: number
  rect: Rect
}

/** Knows the colours in the pictures of the interface, for tests that run without a screen. */
export class PictureColors {
  private constructor(private readonly pictures: ReadonlyMap<string, Picture>) {}

  static async read() {
    return new PictureColors(new Map([...(await readAtlases()), ...(await readSinglePictures())]))
  }

  /** Whether a picture is the background of a panel, a bar or a button. */
  isBoard(frame: string) {
    const picture = this.pictures.get(frame)
    return BOARD_PICTURE.test(frame) && picture !== undefined && picture.rect.height > LINE_HEIGHT
  }

  /** The colour at a place of a frame, where x and y go from 0 to 1, with y upwards. */
  find({ name, u0, u1 }: Frame, x: number, y: number): Rgba | null {
    const picture = this.pictures.get(name)
    if (!picture) return null
    const { data, width, rect } = picture
    const isWholeFile = rect.width === width
    // The sides of a single file may be cut off, see `showLandscape`.
    const xInPicture = isWholeFile ? u0 + (u1 - u0) * x : x
    const place = STRETCHED_PICTURE.test(name) ? { x: 0.5, y: 0.5 } : { x: xInPicture, y }
    const column = Math.floor(rect.x + place.x * (rect.width - 1))
    const row = Math.floor(rect.y + (1 - place.y) * (rect.height - 1))
    const [red = 0, green = 0, blue = 0, opacity = 0] = data.subarray(4 * (row * width + column))
    return [red, green, blue, opacity / 255]
  }
}

/** Reads the pictures in all atlases, by the names of their frames. */
async function readAtlases() {
  const pictures = new Map<string, Picture>()
  for (const name of readdirSync(ATLAS_FOLDER).filter(name => name.endsWith('.plist'))) {
    const listPath = `${ATLAS_FOLDER}/${name}`
    const atlas = await readPixels(listPath.replace('.plist', '.png'))
    const frames = Object.entries<FrameData>(JSON.parse(readFileSync(listPath, 'utf8')))
    for (const [frame, { rect }] of frames) pictures.set(frame, { ...atlas, rect })
  }
  return pictures
}

/** Reads the pictures that lie in no atlas, by the paths at which the client finds them. */
async function readSinglePictures() {
  const pictures = new Map<string, Picture>()
  for (const name of readdirSync(PICTURE_FOLDER).filter(name => !name.endsWith('.plist'))) {
    const path = `${PICTURE_FOLDER}/${name}`
    const isAtlas = existsSync(path.replace(/\w+$/, 'plist'))
    if (!isAtlas) pictures.set(path.replace('public/', ''), await readPixels(path))
  }
  return pictures
}

async function readPixels(path: string): Promise<Picture> {
  const picture = await loadImage(readFileSync(path))
  const { width, height } = picture
  const pen = createCanvas(width, height).getContext('2d')
  pen.drawImage(picture, 0, 0)
  return { data: pen.getImageData(0, 0, width, height).data, width, rect: { x: 0, y: 0, width, height } }
}
