import { expect, test, vi } from 'vitest'
import { heroes } from '../figures/heroes'
import * as solid from '../solid/render'
import { hero, monsterHead } from './portraits'

vi.mock('../solid/render', { spy: true })

test('one picture of a monster is enough for its head', () => {
  monsterHead({ layer: 'monster', height: 90, flyer: 'sparrow' })
  expect(solid.render).toHaveBeenCalledOnce()
})

test.each(heroes)('on the stone before his first day each hero stands in his shadow', who => {
  const pen = hero(who).getContext('2d')
  const [, , , beside] = pen.getImageData(290, 562, 1, 1).data
  expect(beside).toBeGreaterThan(40)
})
