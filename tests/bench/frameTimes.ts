/** Imported first: measures the script time of every displayed frame, from the browser's call to its return. */

const times: number[] = []
const ask = requestAnimationFrame

window.requestAnimationFrame = show =>
  ask(now => {
    const begin = performance.now()
    show(now)
    times.push(performance.now() - begin)
  })

/** Those since the last call. */
export function takeFrameTimes() {
  return times.splice(0)
}
