import { engine } from '../../src/engine/engine'

/** Plays frames in which nothing arrives from outside. */
export function steps(count: number) {
  for (let i = 0; i < count; i++) engine.step()
}
