import { expect, test } from 'vitest'
import { countLiveObjects } from '../../tests/support/countLiveObjects'
import { FakeFiles } from '../../tests/support/FakeFiles'
import { fillAllTables } from '../../tests/support/fillAllTables'
import { makeRoots } from '../../tests/support/roots'
import { runFrames } from '../../tests/support/runFrames'
import { facade } from '../core/roots'
import { FootShowEffect } from './FootShowEffect'

test('footprints appear one after the other, and start again after the last one', () => {
  makeRoots()
  FakeFiles.install()
  fillAllTables()
  runFrames(1)
  const before = countLiveObjects()
  const places: (number | undefined)[] = []
  const create = facade.effectManager.create.bind(facade.effectManager)
  facade.effectManager.create = (id, isScene, place, ...rest) => {
    places.push(place?.x)
    return create(id, isScene, place, ...rest)
  }
  const trail = new FootShowEffect(1, 4)
  runFrames(15)
  expect(places).toEqual([])
  runFrames(16 * 5)
  expect(places).toEqual([40, 80, 120, 160, 40])
  trail.dispose()
  runFrames(1)
  expect(countLiveObjects().ticks).toBe(before.ticks)
})
