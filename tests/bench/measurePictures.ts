import { type Container, WebGLRenderer } from 'pixi.js'

export const WIDTH = 1136
export const HEIGHT = 640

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
  await renderer.init({ width: WIDTH, height: HEIGHT, backgroundColor: 0x203020, resolution: 1 / 4 })
  document.querySelector('#game')!.append(renderer.canvas)
  let time = 0

  const play = (kind: keyof typeof pictures) => {
    prepare(++time)
    const begin = performance.now()
    pictures[kind].update(time)
    const middle = performance.now()
    renderer.render(pictures[kind].root)
    return [middle - begin, performance.now() - middle] as const
  }

  /** Returns the average script time of the displayed frames, in milliseconds. */
  const measure = async (kind: keyof typeof pictures, count: number) => {
    const updates: number[] = []
    const draws: number[] = []
    for (let i = 0; i < count; i++) {
      await new Promise(requestAnimationFrame)
      const [update, draw] = play(kind)
      updates.push(update)
      draws.push(draw)
    }
    return { update: mean(updates), draw: mean(draws) }
  }
  /** Updates without drawing, for the measurement of allocations. */
  const update = (kind: keyof typeof pictures, count: number) => {
    for (let i = 0; i < count; i++) {
      prepare(++time)
      pictures[kind].update(time)
    }
  }
  Object.assign(window, { measure, play, update })
}

/** The average without the slowest tenth, in which the browser does something else. */
function mean(values: number[]) {
  const kept = values.sort((one, other) => one - other).slice(0, Math.ceil(values.length * 0.9))
  return kept.reduce((sum, value) => sum + value, 0) / kept.length
}
