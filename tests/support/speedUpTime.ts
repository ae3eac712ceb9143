/**
 * Makes the game's time pass as fast as the page's scripts can follow. Only some of the frames are drawn. This runs
 * inside the page before its own scripts, and reports the page's time to `reportTime`.
 */
export function speedUpTime() {
  /** Game time per frame: as much as the engine catches up with in one displayed frame. */
  const GAME_MS_PER_FRAME = 4000 / 60
  /** Real time between two frames. */
  const FRAME_PAUSE_MS = 4
  /** The least real time between two frames that are drawn. */
  const MIN_DRAWING_PAUSE_MS = 60
  const { reportTime } = globalThis as unknown as { reportTime(now: number): void }

  const getRealTime = performance.now.bind(performance)
  let now = getRealTime()
  const pageStart = Date.now() - now
  Date.now = () => Math.floor(pageStart + now)
  performance.now = () => now

  let isDrawn = true
  let lastDrawingTime = 0
  window.requestAnimationFrame = show =>
    window.setTimeout(() => {
      now += GAME_MS_PER_FRAME
      reportTime(Date.now())
      const time = getRealTime()
      isDrawn = time - lastDrawingTime > MIN_DRAWING_PAUSE_MS
      if (isDrawn) lastDrawingTime = time
      show(now)
    }, FRAME_PAUSE_MS)

  const graphics = WebGL2RenderingContext.prototype as unknown as Record<
    string,
    (...given: unknown[]) => void
  >
  const drawingFunctions = [
    'clear',
    'drawElements',
    'drawArrays',
    'drawElementsInstanced',
    'drawArraysInstanced',
  ]
  for (const name of drawingFunctions) {
    const draw = graphics[name]!
    graphics[name] = function (...given) {
      if (isDrawn) draw.apply(this, given)
    }
  }
}
