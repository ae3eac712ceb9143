/**
 * Runs inside a page before its scripts: there the game's time passes as fast as the scripts can follow, and only
 * some of the frames are drawn. `tellTime` hears what the page's clock says.
 */
export function timeLapse() {
  /** As many steps as a displayed frame may run. */
  const FRAME = 4000 / 60
  const PAUSE = 4
  const PICTURE_EVERY = 60
  const { tellTime } = globalThis as unknown as { tellTime(now: number): void }

  const getTrueTime = performance.now.bind(performance)
  let now = getTrueTime()
  const birth = Date.now() - now
  Date.now = () => Math.floor(birth + now)
  performance.now = () => now

  let isDrawn = true
  let lastPicture = 0
  window.requestAnimationFrame = show =>
    window.setTimeout(() => {
      now += FRAME
      tellTime(Date.now())
      const time = getTrueTime()
      isDrawn = time - lastPicture > PICTURE_EVERY
      if (isDrawn) lastPicture = time
      show(now)
    }, PAUSE)

  const card = WebGL2RenderingContext.prototype as unknown as Record<string, (...given: unknown[]) => void>
  for (const name of [
    'clear',
    'drawElements',
    'drawArrays',
    'drawElementsInstanced',
    'drawArraysInstanced',
  ]) {
    const draw = card[name]!
    card[name] = function (...given) {
      if (isDrawn) draw.apply(this, given)
    }
  }
}
