import { type Container, WebGLRenderer } from 'pixi.js'

export const PICTURE_WIDTH = 1136
export const PICTURE_HEIGHT = 640

export interface Picture {
  root: Container
  update(time: number): void
}

/** Lets `compare` measure two versions of the same picture. `prepare` does the work that both have in common. */
export async function measurePictures(
  pictures: Record<'ours' | 'direct', Picture>,
  prepare: (time: number) => void,
) {
  const renderer = new WebGLRenderer()
  await renderer.init({
    width: PICTURE_WIDTH,
    height: PICTURE_HEIGHT,
    backgroundColor: 0x203020,
    resolution: 1 / 4,
  })
  document.querySelector('#game')!.append(renderer.canvas)
  let time = 0

  /** Plays one frame, and returns its script times in milliseconds. */
  const play = (version: keyof typeof pictures) => {
    prepare(++time)
    const start = performance.now()
    pictures[version].update(time)
    const updated = performance.now()
    renderer.render(pictures[version].root)
    return { update: updated - start, draw: performance.now() - updated }
  }

  /** Returns the average script time of the displayed frames, in milliseconds. */
  const measure = async (version: keyof typeof pictures, count: number) => {
    const frames: ReturnType<typeof play>[] = []
    for (let i = 0; i < count; i++) {
      await new Promise(requestAnimationFrame)
      frames.push(play(version))
    }
    return { update: mean(frames.map(({ update }) => update)), draw: mean(frames.map(({ draw }) => draw)) }
  }
  /** Updates without drawing, for the measurement of allocations. */
  const update = (version: keyof typeof pictures, count: number) => {
    for (let i = 0; i < count; i++) {
      prepare(++time)
      pictures[version].update(time)
    }
  }
  Object.assign(window, { measure, play, update })
}

/** The average without the slowest tenth, in which the browser does something else. */
function mean(values: number[]) {
  const kept = values.sort((one, other) => one - other).slice(0, Math.ceil(values.length * 0.9))
  return kept.reduce((sum, value) => sum + value, 0) / kept.length
}
