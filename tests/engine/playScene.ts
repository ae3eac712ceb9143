import { expect } from 'vitest'
import type { TestScene } from './TestScene'

/** Touches and reads the test scene, in a browser or without one. Places are in design coordinates. */
export interface Hands {
  /** Sets all fingers that are on the screen now, each with its own number. */
  touch(fingers: Record<number, [x: number, y: number]>): Promise<void>
  write(text: string): Promise<void>
  look(): Promise<ReturnType<TestScene['describe']>>
}

async function tap(hands: Hands, x: number, y: number) {
  await hands.touch({ 1: [x, y] })
  await hands.touch({})
}

/** Plays the test scene, and checks that it reacts correctly. */
export async function playScene(hands: Hands) {
  await tap(hands, 70, 60)
  expect((await hands.look()).clicks, 'a plate with a hidden parent takes no touches').toEqual({
    left: 1,
    right: 0,
    below: 0,
    above: 0,
    hidden: 0,
  })

  await tap(hands, 350, 55)
  expect((await hands.look()).clicks, 'the upper plate lets the touch pass').toMatchObject({
    above: 1,
    below: 1,
  })

  await hands.touch({ 1: [70, 60] })
  await hands.touch({ 1: [70, 60], 2: [200, 60] })
  expect((await hands.look()).held).toEqual(['left', 'right'])
  await hands.touch({ 2: [200, 60] })
  expect((await hands.look()).held, 'one finger is lifted, the other stays').toEqual(['right'])
  await hands.touch({ 2: [600, 500] })
  await hands.touch({})
  expect((await hands.look()).clicks, 'a finger that slides away does not click').toMatchObject({
    left: 2,
    right: 0,
  })

  await hands.touch({ 1: [660, 100] })
  await hands.touch({ 1: [660, 180] })
  await hands.touch({ 1: [660, 250] })
  expect((await hands.look()).scrolled).toBe(150)
  await hands.touch({ 1: [660, 1] })
  await hands.touch({})
  expect((await hands.look()).scrolled, 'the list stops at its end').toBe(0)

  await tap(hands, 600, 410)
  expect((await hands.look()).isWriting).toBe(true)
  await hands.write('你好')
  await hands.write('，一二三四五六七八')
  expect((await hands.look()).text, 'eight letters at most').toBe('你好，一二三四五')
  await tap(hands, 900, 600)
}
