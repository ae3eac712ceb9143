import { expect, test, vi } from 'vitest'
import * as solid from '../solid/render'
import { monsterHead } from './portraits'

vi.mock('../solid/render', { spy: true })

test('one picture of a monster is enough for its head', () => {
  monsterHead({ layer: 'monster', height: 90, flyer: 'sparrow' })
  expect(solid.render).toHaveBeenCalledOnce()
})
