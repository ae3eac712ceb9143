import { facade } from '../../src/core/roots'
import { DrawNode } from '../../src/engine/DrawNode'
import { engine } from '../../src/engine/engine'
import { Node } from '../../src/engine/Node'

/** The colour of grass, on which pale edges of pictures can be seen. */
const GROUND = { r: 104, g: 122, b: 92 }

/** A sheet of the gallery. Its contents stand in rows and columns, which count from the upper left. */
export class Sheet extends Node {
  readonly cellWidth: number
  readonly cellHeight: number

  constructor(columns: number, rows: number) {
    super()
    const { width, height } = engine.windowSize
    this.cellWidth = width / columns
    this.cellHeight = height / rows
    const ground = new DrawNode()
    ground.drawRect({ x: 0, y: 0, width, height }, GROUND, 255)
    this.addChild(ground, -1)
    facade.layerManager.topLayer.addChild(this)
  }

  /** Returns the place for a figure in a cell: in the middle, a little above the lower edge. */
  getPlace(column: number, row: number) {
    return {
      x: (column + 0.5) * this.cellWidth,
      y: engine.windowSize.height - (row + 0.8) * this.cellHeight,
    }
  }
}

const step = engine.step.bind(engine)

/** Runs some frames, and stops the game's time before and after them, so that a sheet always looks the same. */
export async function playOn(frames: number) {
  engine.step = () => {}
  for (let i = 0; i < frames; i++) {
    step()
    while (engine.files.pending > 0) await new Promise(resolve => setTimeout(resolve, 1))
  }
}
