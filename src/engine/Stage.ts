import type { Point, Size } from './geometry'

const HEIGHT = 640
const MIN_WIDTH = 960
const MAX_WIDTH = 1386
/** Between what is written and the keyboard below it, in pixels of the page. */
const GAP = 8
/** How long a keyboard may take to leave, in milliseconds. */
const KEYBOARD_TIME = 600
/** Of the screen's own shape: a page keeps more of it above the browser's bars, and less above another application. */
const ALONE = 0.6
/** The page's class while the game lies across it. */
const TURNED = 'turned'

/** The design window's width follows the shape of the screen, also of a phone that is still held upright. */
export function widthFor({ width, height }: Readonly<Size>) {
  const shape = Math.max(width, height) / Math.min(width, height)
  return Math.round(Math.min(MAX_WIDTH, Math.max(MIN_WIDTH, HEIGHT * shape)))
}

/**
 * The game's place in a frame of the page. On a phone that is held upright it lies across, turned by a quarter; and it
 * rises when a keyboard would cover what is written.
 */
export class Stage {
  /** Holds what is seen. */
  readonly element = document.createElement('div')
  readonly windowSize: Size
  /** Pixels of the device for a point of the design window. */
  resolution = 0

  /** Of the screen on which the game began. Whoever unfolds his phone has a wider one. */
  private readonly shortSide = Math.min(screen.width, screen.height)
  private isTurned = false
  /** As they were when the stage was last measured. */
  private frameSize: Size = { width: 0, height: 0 }
  private density = 1
  private lastWriting = Number.NEGATIVE_INFINITY
  private rise = 0

  constructor(private readonly frame: HTMLElement) {
    this.windowSize = { width: widthFor(isPhone() ? screen : sizeOf(frame)), height: HEIGHT }
    Object.assign(this.element.style, {
      position: 'absolute',
      overflow: 'hidden',
      touchAction: 'none',
      transformOrigin: '0 0',
    })
    frame.append(this.element)
    this.measure()
  }

  /** Called with every picture. A page that is only lower, to make room for a keyboard, leaves the game as large as it is. */
  hasChanged(now: number) {
    if (document.activeElement instanceof HTMLInputElement) this.lastWriting = now
    if (this.density !== devicePixelRatio) return true
    const { width, height } = sizeOf(this.frame)
    if (width !== this.frameSize.width) return true
    return height !== this.frameSize.height && !(isPhone() && now - this.lastWriting < KEYBOARD_TIME)
  }

  /** Finds out how large the game can be. */
  measure() {
    const page = document.documentElement
    // Above or below another application the game stands as that one does.
    const isUnfolded = Math.min(page.clientWidth, page.clientHeight) > this.shortSide
    const leastShape = isUnfolded ? 1 : Math.max(1, (this.windowSize.width / HEIGHT) * ALONE)
    this.isTurned = isPhone() && page.clientHeight > page.clientWidth * leastShape
    // What the frame keeps clear of depends on it.
    page.classList.toggle(TURNED, this.isTurned)
    this.density = devicePixelRatio
    this.frameSize = sizeOf(this.frame)
    const { width, height } = this.frameSize
    const [long, short] = this.isTurned ? [height, width] : [width, height]
    this.resolution = Math.min(long / this.windowSize.width, short / HEIGHT) * this.density
  }

  /** Around a picture of so many pixels of the device, in the middle, so that the browser has nothing to stretch. */
  surround(width: number, height: number) {
    const { density, frameSize, isTurned } = this
    const [right, down] = isTurned ? [height, width] : [width, height]
    const toPage = (pixels: number) => `${Math.round(pixels) / density}px`
    Object.assign(this.element.style, {
      width: toPage(width),
      height: toPage(height),
      left: toPage((frameSize.width * density - right) / 2),
      top: toPage((frameSize.height * density - down) / 2),
      transform: isTurned ? `translateX(${toPage(height)}) rotate(90deg)` : '',
    })
  }

  /** Rises until the keyboard lets an element be seen; without one it lies where it was. */
  keepInSight(element?: Element) {
    const rise = element ? this.findRise(element.getBoundingClientRect()) : 0
    if (rise === this.rise) return
    this.rise = rise
    this.element.style.marginTop = `${-rise}px`
  }

  /** A point of the page in the design window. */
  locate(x: number, y: number): Point {
    const { left, top, width, height } = this.element.getBoundingClientRect()
    const right = (x - left) / width
    const down = (y - top) / height
    const [fromLeft, fromBottom] = this.isTurned ? [down, right] : [right, 1 - down]
    return { x: fromLeft * this.windowSize.width, y: fromBottom * HEIGHT }
  }

  private findRise({ top, bottom }: DOMRect) {
    const seen = globalThis.visualViewport
    if (!seen) return 0
    const covered = bottom + this.rise + GAP - seen.offsetTop - seen.height
    const most = top + this.rise - seen.offsetTop
    return covered > GAP ? Math.round(Math.max(0, Math.min(covered, most))) : 0
  }
}

/** It is held in a hand: its screen turns with it, and its keyboard covers the page. */
function isPhone() {
  return matchMedia('(pointer: coarse)').matches
}

function sizeOf({ clientWidth: width, clientHeight: height }: Element): Size {
  return { width, height }
}
