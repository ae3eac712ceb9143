import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { FrameData } from '../../src/engine/Frame'
import type { Rect } from '../../src/engine/geometry'

/** Parts up to 255, and the opacity up to 1. */
export type Paint = readonly [red: number, green: number, blue: number, opacity: number]

const ATLASES = 'public/res/GameUI'
const PICTURES = `${ATLASES}/outPic`
const BOARD = /^(board|bar|btn)\//
/** They show the same all over, as they are stretched from their middle. */
const EVEN = /^(board\/(?!ui_shade)|bar|btn)/
/** So low are lines, on which nothing stands. */
const LINE = 4

interface Picture {
  data: Uint8ClampedArray
  /** Of the whole file. */
  width: number
  rect: Rect
}

/** What the pictures of the interface show, for those who play without a screen. */
export class PictureColours {
  private constructor(private readonly pictures: ReadonlyMap<string, Picture>) {}

  static async read() {
    const pictures = new Map<string, Picture>()
    for (const name of readdirSync(ATLASES).filter(name => name.endsWith('.plist'))) {
      const list = `${ATLASES}/${name}`
      const atlas = await readPixels(list.replace('.plist', '.png'))
      const frames = Object.entries<FrameData>(JSON.parse(readFileSync(list, 'utf8')))
      for (const [frame, { rect }] of frames) pictures.set(frame, { ...atlas, rect })
    }
    for (const name of readdirSync(PICTURES).filter(name => !name.endsWith('.plist'))) {
      const path = `${PICTURES}/${name}`
      if (!existsSync(path.replace(/\w+$/, 'plist'))) pictures.set(path.slice(7), await readPixels(path))
    }
    return new PictureColours(pictures)
  }

  isBoard(frame: string) {
    const picture = this.pictures.get(frame)
    return BOARD.test(frame) && picture !== undefined && picture.rect.height > LINE
  }

  /** At a place of a picture, in parts of its width and its height. */
  find(frame: string, x: number, y: number): Paint | null {
    const picture = this.pictures.get(frame)
    if (!picture) return null
    const { data, width, rect } = picture
    const [across, up] = EVEN.test(frame) ? [0.5, 0.5] : [x, y]
    const column = Math.floor(rect.x + across * (rect.width - 1))
    const row = Math.floor(rect.y + (1 - up) * (rect.height - 1))
    const [red = 0, green = 0, blue = 0, opacity = 0] = data.subarray(4 * (row * width + column))
    return [red, green, blue, opacity / 255]
  }
}

async function readPixels(path: string): Promise<Picture> {
  const picture = await loadImage(readFileSync(path))
  const { width, height } = picture
  const pen = createCanvas(width, height).getContext('2d')
  pen.drawImage(picture, 0, 0)
  return { data: pen.getImageData(0, 0, width, height).data, width, rect: { x: 0, y: 0, width, height } }
}
