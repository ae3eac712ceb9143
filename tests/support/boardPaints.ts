import { readdirSync, readFileSync } from 'node:fs'
import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { FrameData } from '../../src/engine/Frame'

/** Parts up to 255, and the opacity up to 1. */
export type Paint = readonly [red: number, green: number, blue: number, opacity: number]

const FOLDER = 'public/res/GameUI'
const BOARD = /^(board|bar|btn)\//
/** So low are lines, on which nothing stands. */
const LINE = 4

/** What stands in the middle of each board, bar and button of the interface, by the frame's name. */
export async function readBoardPaints() {
  const paints = new Map<string, Paint>()
  for (const file of readdirSync(FOLDER).filter(name => name.endsWith('.plist'))) {
    const path = `${FOLDER}/${file}`
    const frames = Object.entries<FrameData>(JSON.parse(readFileSync(path, 'utf8')))
    const boards = frames.filter(([name, { rect }]) => BOARD.test(name) && rect.height > LINE)
    if (boards.length === 0) continue
    const atlas = await loadImage(readFileSync(path.replace('.plist', '.png')))
    const pen = createCanvas(atlas.width, atlas.height).getContext('2d')
    pen.drawImage(atlas, 0, 0)
    for (const [name, { rect }] of boards) {
      const { data } = pen.getImageData(rect.x + rect.width / 2, rect.y + rect.height / 2, 1, 1)
      paints.set(name, [data[0]!, data[1]!, data[2]!, data[3]! / 255])
    }
  }
  return paints
}
