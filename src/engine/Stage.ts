import type { Point, Size } from './geometry'

// Size of the design window, in points
const DESIGN_HEIGHT = 640
const MIN_WIDTH = 960
const MAX_WIDTH = 1386
/** Between the edited text field and the keyboard below it, in pixels of the page. */
const KEYBOARD_GAP = 8
/** The longest time that an on-screen keyboard takes to disappear. */
const KEYBOARD_CLOSE_MS = 600
/**
 * Tells a page that fills an upright phone from one in split screen. Browser bars leave the page more than this share
 * of the screen's height; another application above or below it leaves less.
 */
const MIN_FULL_PAGE_SHARE = 0.6
/** CSS class of the page while the game is rotated. */
const ROTATED_CLASS = 'rotated'

/** The width of the design window for a screen. It does not matter whether a phone is held upright or sideways. */
export function widthFor({ width, height }: Readonly<Size>) {
  const shape = Math.max(width, height) / Math.min(width, height)
  return Math.round(Math.min(MAX_WIDTH, Math.max(MIN_WIDTH, DESIGN_HEIGHT * shape)))
}

/**
 * Places the game in a frame of the page. On a phone that is held upright the game is rotated by 90 degrees. When an
 * on-screen keyboard would cover the edited text field, the game moves up.
 */
export class Stage {
  /** The parent of the canvas and of the text input. */
  readonly element = document.createElement('div')
  readonly windowSize: Size
  /** Device pixels per point of the design window. */
  resolution = 0

  /** The short side of the screen at start-up. A foldable phone gets a wider one when it is unfolded. */
  private readonly shortSide = Math.min(screen.width, screen.height)
  private isRotated = false
  // Values from the last `measure`
  private frameSize: Size = { width: 0, height: 0 }
  private pixelRatio = 1
  private lastInputTime = Number.NEGATIVE_INFINITY
  private keyboardShift = 0

  constructor(private readonly frame: HTMLElement) {
    this.windowSize = { width: widthFor(isPhone() ? screen : sizeOf(frame)), height: DESIGN_HEIGHT }
    Object.assign(this.element.style, {
      position: 'absolute',
      overflow: 'hidden',
      touchAction: 'none',
      transformOrigin: '0 0',
    })
    frame.append(this.element)
    this.measure()
  }

  /** Whether `measure` is due, asked every frame. A page that is lower only because of a keyboard does not count. */
  hasChanged(now: number) {
    if (document.activeElement instanceof HTMLInputElement) this.lastInputTime = now
    if (this.pixelRatio !== devicePixelRatio) return true
    const { width, height } = sizeOf(this.frame)
    if (width !== this.frameSize.width) return true
    const mayBeKeyboard = isPhone() && now - this.lastInputTime < KEYBOARD_CLOSE_MS
    return height !== this.frameSize.height && !mayBeKeyboard
  }

  /** Finds out whether the game must be rotated, and how large it can be. */
  measure() {
    this.isRotated = isPhone() && this.isPageUpright()
    // The CSS class keeps the game off the phone's notch, which lies on another side of a rotated game.
    document.documentElement.classList.toggle(ROTATED_CLASS, this.isRotated)
    this.pixelRatio = devicePixelRatio
    this.frameSize = sizeOf(this.frame)
    const { width, height } = this.frameSize
    const availableWidth = this.isRotated ? height : width
    const availableHeight = this.isRotated ? width : height
    const pagePixelsPerPoint = Math.min(
      availableWidth / this.windowSize.width,
      availableHeight / DESIGN_HEIGHT,
    )
    this.resolution = pagePixelsPerPoint * this.pixelRatio
  }

  /** False in split screen, where the game is not rotated because the other application is not either. */
  private isPageUpright() {
    const { clientWidth, clientHeight } = document.documentElement
    const isUnfolded = Math.min(clientWidth, clientHeight) > this.shortSide
    const screenRatio = this.windowSize.width / DESIGN_HEIGHT
    const minUprightRatio = isUnfolded ? 1 : Math.max(1, screenRatio * MIN_FULL_PAGE_SHARE)
    return clientHeight > clientWidth * minUprightRatio
  }

  /** Centres the game in its frame, at exactly the size of the canvas in device pixels, so that nothing is scaled. */
  fitToCanvas(width: number, height: number) {
    const { pixelRatio, frameSize, isRotated } = this
    const widthOnPage = isRotated ? height : width
    const heightOnPage = isRotated ? width : height
    const toPage = (pixels: number) => `${Math.round(pixels) / pixelRatio}px`
    Object.assign(this.element.style, {
      width: toPage(width),
      height: toPage(height),
      left: toPage((frameSize.width * pixelRatio - widthOnPage) / 2),
      top: toPage((frameSize.height * pixelRatio - heightOnPage) / 2),
      transform: isRotated ? `translateX(${toPage(height)}) rotate(90deg)` : '',
    })
  }

  /** Moves the game up until the keyboard does not cover this element. Without an element the game moves back. */
  keepAboveKeyboard(element?: Element) {
    const shift = element ? this.findKeyboardShift(element.getBoundingClientRect()) : 0
    if (shift === this.keyboardShift) return
    this.keyboardShift = shift
    this.element.style.marginTop = `${-shift}px`
  }

  /** Converts a point of the page to the design window. */
  toDesignPoint(x: number, y: number): Point {
    const { left, top, width, height } = this.element.getBoundingClientRect()
    // Fractions of the game's box on the page, from its upper left corner
    const right = (x - left) / width
    const down = (y - top) / height
    const fromLeft = this.isRotated ? down : right
    const fromBottom = this.isRotated ? right : 1 - down
    return { x: fromLeft * this.windowSize.width, y: fromBottom * DESIGN_HEIGHT }
  }

  private findKeyboardShift({ top, bottom }: DOMRect) {
    // The part of the page that no keyboard covers
    const viewport = globalThis.visualViewport
    if (!viewport) return 0
    const keyboardTop = viewport.offsetTop + viewport.height
    // Where the element would be if the game were not moved up
    const unshiftedTop = top + this.keyboardShift
    const unshiftedBottom = bottom + this.keyboardShift
    if (unshiftedBottom <= keyboardTop) return 0
    const neededShift = unshiftedBottom + KEYBOARD_GAP - keyboardTop
    const maxShift = unshiftedTop - viewport.offsetTop
    return Math.round(Math.max(0, Math.min(neededShift, maxShift)))
  }
}

/** Whether this is a device with a touch screen, which can be held upright and has an on-screen keyboard. */
function isPhone() {
  return matchMedia('(pointer: coarse)').matches
}

function sizeOf({ clientWidth: width, clientHeight: height }: Element): Size {
  return { width, height }
}
