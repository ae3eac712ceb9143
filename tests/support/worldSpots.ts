import type { Point } from '../../src/engine/geometry'

/** Taps stay this far from the edges of the window, where the menu lies. */
const MENU_MARGIN = { x: 90, y: 110 }
/** A figure is tapped this far above its feet. */
export const BODY_HEIGHT = 40
/** With a swipe upwards of this length the player mounts. */
export const MOUNTING_SWIPE = 160

/** The spot in the window that is nearest to a point and not at the edges, where the menu lies. */
export const moveOffMenu = ({ x, y }: Readonly<Point>, width: number, height: number) => ({
  x: Math.min(width - MENU_MARGIN.x, Math.max(MENU_MARGIN.x, x)),
  y: Math.min(height - MENU_MARGIN.y, Math.max(MENU_MARGIN.y, y)),
})

/** The point at this share of the way between two others. */
export const between = (from: Readonly<Point>, to: Readonly<Point>, share: number) => ({
  x: from.x + (to.x - from.x) * share,
  y: from.y + (to.y - from.y) * share,
})

export const distance = (a: Readonly<Point>, b: Readonly<Point>) => Math.hypot(a.x - b.x, a.y - b.y)
