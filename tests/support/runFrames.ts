import { engine } from '../../src/engine/engine'

/** Runs frames one right after the other, so no file or message can arrive in between. */
export function runFrames(count: number) {
  for (let i = 0; i < count; i++) engine.step()
}
