import { expect, test, vi } from 'vitest'
import { heroes } from '../figures/heroes'
import * as solid from '../solid/render'
import { hero, monsterHead } from './portraits'

vi.mock('../solid/render', { spy: true })

test('a monster is rendered only once for its portrait', () => {
  monsterHead({ layer: 'monster', height: 90, flyer: 'sparrow' })
  expect(solid.render).toHaveBeenCalledOnce()
})

test.each(heroes)('each hero has a shadow on the ground', who => {
  const pen = hero(who).getContext('2d')
  const [, , , beside] = pen.getImageData(290, 562, 1, 1).data
  expect(beside).toBeGreaterThan(40)
})
