import { expect, test } from 'vitest'
import { iconNames } from './iconNames'
import calendar from './templates/events/calendar'

/** In seconds. The icon of an event appears so long before its beginning. */
const ANNOUNCEMENT_TIME = 1800

test('two events whose icons are shown together have different names on them', () => {
  const events = calendar.timingActivityTemplateList.filter(({ endTime }) => endTime > 0)
  const clashes = events.flatMap(event =>
    events.filter(
      other =>
        other.startTime > event.startTime &&
        other.startTime - ANNOUNCEMENT_TIME < event.endTime &&
        iconNames[`activity/${other.path}.png`] === iconNames[`activity/${event.path}.png`],
    ),
  )
  expect(clashes.map(({ name }) => name)).toEqual([])
})

test('different icons have different names, except for two looks of the same icon', () => {
  const names = Object.values(iconNames)
  const repeated = names.filter((name, i) => names.indexOf(name) < i)
  expect(repeated).toEqual(['角色', '挂机'])
})
