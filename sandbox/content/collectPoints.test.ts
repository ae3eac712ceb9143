import { expect, test } from 'vitest'
import eventWorld from './templates/events/world'
import { effectRows } from './templates/world/effects'
import scenery from './templates/world/scenery'

test('objects that players gather stand on the ground, as the area that reacts to taps does', () => {
  const collectPoints = [...eventWorld.collectTemplateList, ...scenery.collectTemplateList]
  const sunken = collectPoints.filter(({ picPath }) => {
    const effect = effectRows.find(({ id }) => String(id) === picPath)
    return effect && effect.yoffset !== -effect.pHeight / 2
  })
  expect(sunken.map(({ name }) => name)).toEqual([])
})
