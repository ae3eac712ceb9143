import { expect } from 'vitest'
import type { TestScene } from './TestScene'

/** Touches and reads the test scene, in a browser or without one. Places are in design coordinates. */
export interface SceneDriver {
  /** Sets all fingers that are on the screen now, each with its own number. */
  touch(fingers: Record<number, [x: number, y: number]>): Promise<void>
  write(text: string): Promise<void>
  read(): Promise<ReturnType<TestScene['describe']>>
}

async function tap(driver: SceneDriver, x: number, y: number) {
  await driver.touch({ 1: [x, y] })
  await driver.touch({})
}

/** Plays the test scene, and checks that it reacts correctly. */
export async function playScene(driver: SceneDriver) {
  await tap(driver, 70, 60)
  expect((await driver.read()).clicks, 'a plate with a hidden parent takes no touches').toEqual({
    left: 1,
    right: 0,
    below: 0,
    above: 0,
    hidden: 0,
  })

  await tap(driver, 350, 55)
  expect((await driver.read()).clicks, 'the upper plate lets the touch pass').toMatchObject({
    above: 1,
    below: 1,
  })

  await driver.touch({ 1: [70, 60] })
  await driver.touch({ 1: [70, 60], 2: [200, 60] })
  expect((await driver.read()).held).toEqual(['left', 'right'])
  await driver.touch({ 2: [200, 60] })
  expect((await driver.read()).held, 'one finger is lifted, the other stays').toEqual(['right'])
  await driver.touch({ 2: [600, 500] })
  await driver.touch({})
  expect((await driver.read()).clicks, 'a finger that slides away does not click').toMatchObject({
    left: 2,
    right: 0,
  })

  await driver.touch({ 1: [660, 100] })
  await driver.touch({ 1: [660, 180] })
  await driver.touch({ 1: [660, 250] })
  expect((await driver.read()).scrolled).toBe(150)
  await driver.touch({ 1: [660, 1] })
  await driver.touch({})
  expect((await driver.read()).scrolled, 'the list stops at its end').toBe(0)

  await tap(driver, 600, 410)
  expect((await driver.read()).isWriting).toBe(true)
  await driver.write('你好')
  await driver.write('，一二三四五六七八')
  expect((await driver.read()).text, 'eight letters at most').toBe('你好，一二三四五')
  await tap(driver, 900, 600)
}
