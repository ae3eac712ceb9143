import { expect } from 'vitest'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { play } from '../../../../tests/support/play'

const [FIRST, HUNT] = storyRows.map(({ id }) => id) as [number, number]
/** In frames, across the town. */
const WALK = 1800

play('a newcomer follows his first tasks by touching what he is offered', async game => {
  const book = tasksOf((await game.enter()).role)
  await game.see('[主]初入仙途')
  await game.photograph('track')
  await game.pressText('[主]初入仙途')
  await game.until('somebody who speaks', () => game.find('dialogLabel'), WALK)
  await game.press('itemLayer', 0)
  await game.press('taskBtn')
  await game.until('the task', () => book.find(FIRST))

  // It leads on by itself, to who waits for him.
  await game.until('the smith', () => game.texts().includes('提交任务'), WALK)
  await game.press('taskBtn')
  await game.see('[主]竹林试剑')
  await game.pressText('[主]竹林试剑')
  await game.until('somebody who speaks', () => game.find('dialogLabel'), WALK)
  await game.press('itemLayer', 0)
  await game.see('接受任务')
  await game.press('taskBtn')
  await game.until('the next task', () => book.find(HUNT))
  await game.see('(0/5)')
  await game.photograph('track-hunt')
  await game.until('a hunt', () => (book.find(HUNT)?.missing[0] ?? 5) < 5, 3 * WALK)
  expect(book.find(FIRST)).toBeUndefined()
})
