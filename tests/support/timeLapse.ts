/**
 * Makes the game's time pass as fast as the page's scripts can follow. Only some of the frames are drawn. This runs
 * inside the page before its own scripts, and reports the page's time to `tellTime`.
 */
export function timeLapse() {
  /** Milliseconds of game time per frame: as much as the engine catches up with in one displayed frame. */
  const FRAME_TIME = 4000 / 60
  /** Real milliseconds between two frames, and at least between two that are drawn. */
  const FRAME_PAUSE = 4
  const DRAWING_INTERVAL = 60
  const { tellTime } = globalThis as unknown as { tellTime(now: number): void }

  const getRealTime = performance.now.bind(performance)
  let now = getRealTime()
  const pageStart = Date.now() - now
  Date.now = () => Math.floor(pageStart + now)
  performance.now = () => now

  let isDrawn = true
  let lastDrawingTime = 0
  window.requestAnimationFrame = show =>
    window.setTimeout(() => {
      now += FRAME_TIME
      tellTime(Date.now())
      const time = getRealTime()
      isDrawn = time - lastDrawingTime > DRAWING_INTERVAL
      if (isDrawn) lastDrawingTime = time
      show(now)
    }, FRAME_PAUSE)

  const graphics = WebGL2RenderingContext.prototype as unknown as Record<
    string,
    (...given: unknown[]) => void
  >
  for (const name of [
    'clear',
    'drawElements',
    'drawArrays',
    'drawElementsInstanced',
    'drawArraysInstanced',
  ]) {
    const draw = graphics[name]!
    graphics[name] = function (...given) {
      if (isDrawn) draw.apply(this, given)
    }
  }
}
