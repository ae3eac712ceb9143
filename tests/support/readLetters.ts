import { ClippingNode } from '../../src/engine/ClippingNode'
import type { Point, Rect } from '../../src/engine/geometry'
import { Label } from '../../src/engine/Label'
import type { Node } from '../../src/engine/Node'
import { PictureNode } from '../../src/engine/PictureNode'
import { LINE_HEIGHT } from '../../src/engine/Writing'
import type { Paint, PictureColours } from './PictureColours'

/** A line of letters as it is seen, in points of the window. */
export interface Letters {
  text: string
  size: number
  box: Rect
  paint: Paint
  /** Where it stands among the pictures, from the lowest on. */
  order: number
}

/** A picture that letters may stand on, or under. */
interface Ground {
  frame: string
  node: Node
  box: Rect
  opacity: number
}

/** The world behind a panel at its lightest. */
const LIGHT: Paint = [190, 185, 165, 1]
/** Who hides letters lets less through. */
const COVER = 0.6
/** What lies on letters and shows so much of itself is in their way. */
const VEIL = 0.15
/** So high are the lines through old prices. */
const STRIKE = 4
/** What fills a tube is drawn only as far as it is full. */
const FILLING = /ui_(bar8|bar20|(exp|gold|jade|reading)Bar)\.png$/
/** Where a line is looked at, in parts of its width. */
const SAMPLES = [0.1, 0.3, 0.5, 0.7, 0.9]

/** Everything that is written in some views, and what it stands on. */
export class Reading {
  private readonly grounds: Ground[] = []
  private readonly written: Letters[] = []

  constructor(
    private readonly colours: PictureColours,
    ...views: readonly Node[]
  ) {
    for (const view of views) this.visit(view)
  }

  /** Without those that lie behind something. */
  get letters() {
    return this.written.filter(({ box, order }) => {
      const middle = middleOf(box)
      return !this.findBoards(middle, order).some(board => this.opacityOf(board, middle) > COVER)
    })
  }

  /** Pictures that lie on some letters. */
  findCovers({ box, order }: Letters) {
    const { y } = middleOf(box)
    const covers = SAMPLES.flatMap(part => {
      const point = { x: box.x + part * box.width, y }
      return this.findAt(point, order).filter(ground => this.opacityOf(ground, point) > VEIL)
    })
    return new Set(covers.filter(({ box }) => box.height > STRIKE).map(({ frame }) => frame))
  }

  /** The upper-most board at a point. */
  findBoard(point: Readonly<Point>) {
    return this.findBoards(point).at(-1)
  }

  /** The colour behind some letters, as far as it is known. */
  findPaint({ box, order }: Letters): Paint {
    const { y } = middleOf(box)
    const paints = SAMPLES.map(part => this.findPaintAt({ x: box.x + part * box.width, y }, order))
    const average = (i: 0 | 1 | 2) => paints.reduce((sum, paint) => sum + paint[i], 0) / paints.length
    return [average(0), average(1), average(2), 1]
  }

  private findPaintAt(point: Readonly<Point>, order: number) {
    return this.findAt(point, 0, order).reduce((below, ground) => {
      const paint = this.paintOf(ground, point)
      return paint ? mix(below, paint, paint[3] * ground.opacity) : below
    }, LIGHT)
  }

  private opacityOf(ground: Ground, point: Readonly<Point>) {
    return ground.opacity * (this.paintOf(ground, point)?.[3] ?? 0)
  }

  private paintOf({ frame, node }: Ground, point: Readonly<Point>) {
    const { x, y } = node.fromScene(point)
    return this.colours.find(frame, x / node.width, y / node.height)
  }

  private findBoards(point: Readonly<Point>, from = 0) {
    const boards = this.findAt(point, from).filter(({ frame }) => this.colours.isBoard(frame))
    return boards.filter(board => this.paintOf(board, point)![3] > 0)
  }

  private findAt({ x, y }: Readonly<Point>, from = 0, end?: number) {
    const isAt = ({ box }: Ground) =>
      x >= box.x && y >= box.y && x <= box.x + box.width && y <= box.y + box.height
    return this.grounds.slice(from, end).filter(ground => isAt(ground) && ground.node.isSeenAt({ x, y }))
  }

  private visit(node: Node) {
    if (!node.visible) return
    if (node instanceof Label) this.written.push(...readLines(node, this.grounds.length))
    const frame = node instanceof PictureNode && node.opacity > 0 ? node.getSpriteFrame() : null
    if (frame && !FILLING.test(frame.name))
      this.grounds.push({ frame: frame.name, node, box: node.getSceneBox(), opacity: node.opacity / 255 })
    for (const child of node.children) this.visit(child)
  }
}

export const middleOf = ({ x, y, width, height }: Rect): Point => ({ x: x + width / 2, y: y + height / 2 })

function mix(below: Paint, [r, g, b]: Paint, opacity: number): Paint {
  const part = (one: number, other: number) => one * (1 - opacity) + other * opacity
  return [part(below[0], r), part(below[1], g), part(below[2], b), 1]
}

function readLines(label: Label, order: number): Letters[] {
  const { lines, size, box, alignX, alignY, ink } = label.view
  const paint: Paint = [ink & 255, (ink >> 8) & 255, (ink >> 16) & 255, (ink >>> 24) / 255]
  const { a, d, tx, ty } = label.getSceneTransform()
  const top = box.height - ((box.height - lines.length * size * LINE_HEIGHT) * alignY) / 2
  const written = lines.map(({ letters, width }, i): Letters => {
    const x = tx + (a * (box.width - width) * alignX) / 2
    const y = ty + d * (top - (i + 0.5) * size * LINE_HEIGHT - size / 2)
    const place = { x, y, width: a * width, height: d * size }
    return { text: letters.join(''), size: d * size, box: place, paint, order }
  })
  return written.filter(({ text, box: { x, y, width, height } }) => {
    const ends = [x, x + width].map(end => ({ x: end, y: y + height / 2 }))
    return text.trim() && paint[3] > 0 && ends.every(end => isInList(label, end))
  })
}

/** A line may reach out of its label, but one that is not quite in view in a list is not judged. */
function isInList(label: Label, point: Readonly<Point>) {
  for (let node = label.parent; node; node = node.parent)
    if (node instanceof ClippingNode) return node.isSeenAt(point)
  return true
}
