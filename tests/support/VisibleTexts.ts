import { ClippingNode } from '../../src/engine/ClippingNode'
import type { Point, Rect } from '../../src/engine/geometry'
import { Label } from '../../src/engine/Label'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { LINE_HEIGHT } from '../../src/engine/TextDrawing'
import type { PictureColors, Rgba } from './PictureColors'

/** A line of text as the player sees it. Sizes and places are in points of the window. */
export interface TextLine {
  text: string
  /** The font size. */
  size: number
  box: Rect
  color: Rgba
  /** How many pictures are drawn before the text, and therefore below it. */
  pictureCount: number
}

/** A picture that may lie behind or in front of a text. */
interface Picture {
  frame: string
  node: PictureNode
  box: Rect
  opacity: number
}

/** The lightest colour that the world may have behind a panel. */
const LIGHTEST_WORLD: Rgba = [190, 185, 165, 1]
/** A board that is more opaque than this hides the texts behind it. */
const HIDING_OPACITY = 0.6
/** A picture in front of a text disturbs the reader if it is more opaque than this. */
const DISTURBING_OPACITY = 0.15
/** Pictures up to this height are the lines that strike out old prices. */
const STRIKE_HEIGHT = 4
/** The fillings of progress bars. They are left out, because only a part of them is drawn. */
const BAR_FILLING = /ui_(bar8|bar20|(exp|gold|jade|reading)Bar)\.png$/
/** Where the pictures behind a line of text are examined, in shares of its width. */
const SAMPLES = [0.1, 0.3, 0.5, 0.7, 0.9]

const listSamplePoints = (box: Rect) =>
  SAMPLES.map(share => ({ x: box.x + share * box.width, y: middleOf(box).y }))

/** All texts in some views, and the pictures behind and in front of them. */
export class VisibleTexts {
  /** In the order in which they are drawn. */
  private readonly pictures: Picture[] = []
  private readonly allLines: TextLine[] = []

  constructor(
    private readonly colors: PictureColors,
    ...views: readonly Node[]
  ) {
    for (const view of views) this.collect(view)
  }

  /** All lines but those that are hidden behind a board. */
  get lines() {
    return this.allLines.filter(({ box, pictureCount }) => {
      const middle = middleOf(box)
      const boardsAbove = this.findBoards(middle, pictureCount)
      return !boardsAbove.some(board => this.opacityOf(board, middle) > HIDING_OPACITY)
    })
  }

  /** The names of the pictures that lie over a line and disturb its reader. */
  findCovers({ box, pictureCount }: TextLine) {
    const covers = listSamplePoints(box).flatMap(point =>
      this.findPictures(point, pictureCount).filter(
        picture => this.opacityOf(picture, point) > DISTURBING_OPACITY,
      ),
    )
    return new Set(covers.filter(({ box }) => box.height > STRIKE_HEIGHT).map(({ frame }) => frame))
  }

  /** The top-most board at a point. */
  findBoard(point: Readonly<Point>) {
    return this.findBoards(point).at(-1)
  }

  /** The average colour behind a line. */
  findBackground({ box, pictureCount }: TextLine): Rgba {
    const colors = listSamplePoints(box).map(point => this.mixColorsAt(point, pictureCount))
    const average = (i: 0 | 1 | 2) => colors.reduce((sum, color) => sum + color[i], 0) / colors.length
    return [average(0), average(1), average(2), 1]
  }

  /** The colour that this many of the first pictures make together at a point. */
  private mixColorsAt(point: Readonly<Point>, pictureCount: number) {
    return this.findPictures(point, 0, pictureCount).reduce((below, picture) => {
      const color = this.colorOf(picture, point)
      return color ? mixColors(below, color, color[3] * picture.opacity) : below
    }, LIGHTEST_WORLD)
  }

  private opacityOf(picture: Picture, point: Readonly<Point>) {
    return picture.opacity * (this.colorOf(picture, point)?.[3] ?? 0)
  }

  private colorOf({ node }: Picture, point: Readonly<Point>) {
    const { x, y } = node.fromScene(point)
    return this.colors.find(node.getSpriteFrame()!, x / node.width, y / node.height)
  }

  /** The backgrounds of panels, bars and buttons at a point, out of the pictures from the index `from` on. */
  private findBoards(point: Readonly<Point>, from = 0) {
    const boards = this.findPictures(point, from).filter(({ frame }) => this.colors.isBoard(frame))
    return boards.filter(board => this.colorOf(board, point)![3] > 0)
  }

  /** The pictures at a point, out of those with the indices `from` to `end`. `end` is not included. */
  private findPictures({ x, y }: Readonly<Point>, from = 0, end?: number) {
    const isInBox = ({ box }: Picture) =>
      x >= box.x && y >= box.y && x <= box.x + box.width && y <= box.y + box.height
    return this.pictures
      .slice(from, end)
      .filter(picture => isInBox(picture) && picture.node.isVisibleAt({ x, y }))
  }

  private collect(node: Node) {
    if (!node.visible) return
    if (node instanceof Label) this.allLines.push(...readLines(node, this.pictures.length))
    if (node instanceof PictureNode && node.opacity > 0) {
      const frame = node.getSpriteFrame()?.name
      if (frame && !BAR_FILLING.test(frame))
        this.pictures.push({ frame, node, box: node.getSceneBox(), opacity: node.opacity / 255 })
    }
    for (const child of node.children) this.collect(child)
  }
}

export const middleOf = ({ x, y, width, height }: Rect): Point => ({ x: x + width / 2, y: y + height / 2 })

function mixColors(below: Rgba, [red, green, blue]: Rgba, opacity: number): Rgba {
  const blend = (lower: number, upper: number) => lower * (1 - opacity) + upper * opacity
  return [blend(below[0], red), blend(below[1], green), blend(below[2], blue), 1]
}

/** Reads the visible lines of a label, with their places in the window. */
function readLines(label: Label, pictureCount: number): TextLine[] {
  const { lines, size, packedColor } = label.view
  const color = unpackColor(packedColor)
  const { d: scaleY } = label.getSceneTransform()
  const textLines = lines.map(({ letters, width }, i) => ({
    text: letters.join(''),
    size: scaleY * size,
    box: findLineBox(label, i, width),
    color,
    pictureCount,
  }))
  return textLines.filter(({ text, box: { x, y, width, height } }) => {
    const ends = [x, x + width].map(end => ({ x: end, y: y + height / 2 }))
    return text.trim() && color[3] > 0 && ends.every(end => isInList(label, end))
  })
}

/** The place of a label's line in the window. */
function findLineBox(label: Label, index: number, lineWidth: number): Rect {
  // Alignments are 0 for the left or upper edge, 1 for the middle and 2 for the other edge.
  const { lines, size, box, alignX, alignY } = label.view
  const { a: scaleX, d: scaleY, tx, ty } = label.getSceneTransform()
  const left = ((box.width - lineWidth) * alignX) / 2
  const top = box.height - ((box.height - lines.length * size * LINE_HEIGHT) * alignY) / 2
  const middle = top - (index + 0.5) * size * LINE_HEIGHT
  return {
    x: tx + scaleX * left,
    y: ty + scaleY * (middle - size / 2),
    width: scaleX * lineWidth,
    height: scaleY * size,
  }
}

/** Red is in the lowest byte, the opacity in the highest. */
const unpackColor = (packed: number): Rgba => [
  packed & 255,
  (packed >> 8) & 255,
  (packed >> 16) & 255,
  (packed >>> 24) / 255,
]

/** Whether a point lies in the visible part of the list that contains the label. True for a label in no list. */
function isInList(label: Label, point: Readonly<Point>) {
  for (let node = label.parent; node; node = node.parent)
    if (node instanceof ClippingNode) return node.isVisibleAt(point)
  return true
}
