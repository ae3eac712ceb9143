import { expect, test } from 'vitest'
import { tunes } from './tunes'

const whiteKeys = [0, 2, 4, 5, 7, 9, 11]

test.each(['city', 'valley', 'cave'] as const)(
  'the tune of the %s uses white keys only, like all sound effects',
  name => {
    const { root, scale } = tunes[name]
    expect(whiteKeys).toEqual(expect.arrayContaining(scale.map(step => (root + step) % 12)))
  },
)
