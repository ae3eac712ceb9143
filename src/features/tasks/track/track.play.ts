import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { HOME_SERVER } from '../../../../sandbox/server/gameServers'
import { gainExperience } from '../../../../sandbox/server/growth'
import { addMoney } from '../../../../sandbox/server/money'
import { experienceOf } from '../../../../sandbox/server/rows'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { findTextNode } from '../../../../tests/support/findNode'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { TaskInfo } from '../TaskInfo'

const [FIRST, HUNT] = storyRows.map(({ id }) => id) as [number, number]
const [LESSON, CLUB_TASK] = [5001, 4001]
const CLUB_LEVEL = 45
/** The time limit for a way across the city, in frames. */
const WALK = 1800

play('a new player gets through his first tasks by touching the task tracker', async game => {
  const book = tasksOf((await game.enter()).role)
  await game.see('[主]初入仙途')
  await game.photograph('track')
  await game.pressText('[主]初入仙途')
  await game.until('the dialog of the NPC', () => game.find('dialogLabel'), WALK)
  await game.press('itemLayer', 0)
  await game.press('taskBtn')
  await game.until('the task', () => book.find(FIRST))

  // The accepted task leads the player to the smith.
  await game.until('the smith', () => game.texts().includes('提交任务'), WALK)
  await game.press('taskBtn')
  await game.see('[主]竹林试剑')
  await game.pressText('[主]竹林试剑')
  await game.until('the dialog of the NPC', () => game.find('dialogLabel'), WALK)
  await game.press('itemLayer', 0)
  await game.see('接受任务')
  await game.press('taskBtn')
  await game.until('the next task', () => book.find(HUNT))
  await game.see('(0/5)')
  await game.photograph('track-hunt')
  await game.until('a hunt', () => (book.find(HUNT)?.missing[0] ?? 5) < 5, 3 * WALK)
  expect(book.find(FIRST)).toBeUndefined()
})

play('a tutorial task is started in the task tracker, where its reward is claimed, too', async game => {
  const player = await game.enter()
  const { role } = player
  gainExperience(player, experienceOf(30))
  const task = await game.until('the lesson', () => tasksOf(role).find(LESSON))
  await game.photograph('track-lesson')
  await game.pressText('[引]强化你的装备')
  await game.pressText('前往')
  await game.until('the finger', () => game.find('target'))
  facade.guideShow(0)

  game.world.actionDone.emit(player, 'strengthen', 1, task.missing[0]!)
  await game.see('(已完成)')
  const before = role.inventory.count(items.strengthStone)
  await game.pressText('[引]强化你的装备')
  await game.photograph('lesson-done')
  await game.pressText('领取')
  await game.until('the end of the task', () => !tasksOf(role).find(LESSON))
  await game.step(30)
  expect(role.inventory.count(items.strengthStone)).toBe(before + 10)
  expect(game.texts().some(text => text.includes('强化你的装备'))).toBe(false)
})

play('a tutorial task keeps its row in the task tracker when there are too many tasks', async game => {
  game.world.addRole('青云', HOME_SERVER, '莫问归', 1, CLUB_LEVEL)
  const player = await game.enter()
  const { role } = player
  addMoney(role, 'diamonds', 500)
  await game.see('[引]强化你的装备')
  facade.clubMessageSender.sendClubCreate('青竹')
  await game.until('a task of the club', () => tasksOf(role).find(CLUB_TASK))
  await game.step(30)
  const [favour, ring, club, lesson] = [
    '[支]炉中缺铁',
    '[环]除妖卫道·一',
    '[族]家族任务·一',
    '[引]强化你的装备',
  ] as const
  const seen = () => [favour, ring, club, lesson].filter(title => game.texts().includes(title))
  expect(seen()).toEqual([favour, ring, lesson])
  await game.photograph('track-club')

  game.world.actionDone.emit(player, 'strengthen', 1, 5)
  await game.step(5)
  await game.pressText(lesson)
  await game.pressText('领取')
  await game.until('the end of the task', () => !tasksOf(role).find(LESSON))
  await game.step(30)
  expect(seen()).toEqual([favour, ring, club])
})

play('a task that the tables do not know leaves no gap in the task tracker', async game => {
  gainExperience(await game.enter(), experienceOf(20))
  await game.see('[环]')
  const placeOfRing = () => findTextNode(game.scene, '[环]')?.toScene({ x: 0, y: 0 })
  const place = placeOfRing()
  facade.dispatcher.tell(EventNames.common_taskAccept, new TaskInfo())
  expect(placeOfRing()).toEqual(place)
})
