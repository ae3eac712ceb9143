import { expect, test } from 'vitest'
import { iconCaptions } from './iconCaptions'
import calendar from './templates/events/calendar'

/** The icon of an event appears this many seconds before the event begins. */
const ANNOUNCEMENT_TIME = 1800

test('events whose icons are shown at the same time have different captions', () => {
  const events = calendar.timingActivityTemplateList.filter(({ endTime }) => endTime > 0)
  const clashes = events.flatMap(event =>
    events.filter(
      other =>
        other.startTime > event.startTime &&
        other.startTime - ANNOUNCEMENT_TIME < event.endTime &&
        iconCaptions[`activity/${other.path}.png`] === iconCaptions[`activity/${event.path}.png`],
    ),
  )
  expect(clashes.map(({ name }) => name)).toEqual([])
})

test('icons on the main screen that do different things have different captions', () => {
  const captions = Object.values(iconCaptions)
  const repeated = captions.filter((caption, i) => captions.indexOf(caption) < i)
  expect(repeated).toEqual(['角色'])
})
