/** Imported first: to the game every displayed frame lasts a sixtieth of a second, however busy this machine is. */

const FRAME = 1000 / 60
const ask = requestAnimationFrame
let now = performance.now()

window.requestAnimationFrame = show =>
  ask(() => {
    now += FRAME
    show(now)
  })
