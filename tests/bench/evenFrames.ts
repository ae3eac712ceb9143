/**
 * When this is imported first, each displayed frame lasts a sixtieth of a second for the game, however busy the machine
 * is.
 */

const FRAME_MS = 1000 / 60
const requestRealFrame = requestAnimationFrame
let now = performance.now()

window.requestAnimationFrame = show =>
  requestRealFrame(() => {
    now += FRAME_MS
    show(now)
  })
