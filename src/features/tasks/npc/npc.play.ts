import { expect } from 'vitest'
import { maps, npcs } from '../../../../sandbox/content/ids'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { MenuHand } from '../../../../tests/support/MenuHand'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'

const FIRST = storyRows[0]!.id

play('the first task is taken and handed in', async game => {
  const player = await game.enter()
  await game.step(60)
  facade.layerManager.showNpcPanel(npcs.elder.id)
  await game.step(30)
  await game.photograph('npc-dialog')
  await game.pressText('[主]初入仙途')
  await game.see('接受任务')
  await game.photograph('npc-task')
  await game.press('taskBtn')
  await game.until('the task', () => tasksOf(player.role).find(FIRST))
  facade.layerManager.showNpcPanel(npcs.smith.id)
  await game.see('提交任务')
  await game.photograph('npc-done')
  await game.press('taskBtn')
  await game.until('its end', () => !tasksOf(player.role).find(FIRST))
  await game.step(30)
  // What follows is offered by the same man, and nothing is left of the panel.
  expect(game.find('taskBtn')).toBeNull()
  facade.layerManager.showNpcPanel(npcs.smith.id)
  await game.see('竹林试剑')
})

play('what a talk would cut in half is gone until its end', async game => {
  await game.enter()
  await game.step(30)
  const hand = new MenuHand(game)
  const shown = () => [...hand.names(), ...(hand.menu.preview!.visible ? ['preview'] : [])]
  const before = shown()
  facade.layerManager.showNpcPanel(npcs.elder.id)
  const cut = before.filter(name => !shown().includes(name))
  expect(cut.sort()).toEqual(['charge', 'chat', 'preview', 'set', 'vip'])
  await game.press('closeBtn')
  expect(shown()).toEqual(before)
})

play('who touches again before the answer comes is not left with what is over', async game => {
  const player = await game.enter()
  const agreeTwice = async (open: () => unknown) => {
    await open()
    const answer = holdAnswers(player)
    await game.press('taskBtn')
    await open()
    await game.see('初入仙途')
    answer()
    await game.step(5)
    expect([game.find('taskBtn'), game.find('dialogLabel')]).toEqual([null, null])
  }
  await agreeTwice(() => {
    facade.layerManager.showNpcPanel(npcs.elder.id)
    return game.pressText('[主]初入仙途')
  })
  await agreeTwice(() => facade.layerManager.showNpcPanel(npcs.smith.id))
})

play('a talk and a window never lie on each other', async game => {
  const player = await game.enter()
  const hand = new MenuHand(game)
  const { layerManager } = facade
  layerManager.showNpcPanel(npcs.elder.id)
  await hand.press('role')
  await game.until('the bag', () => game.find('bagLayer'))
  expect(game.find('dialogLabel')).toBeNull()
  // He looks into his bag while he is on his way.
  hand.scene.walkTester.walkToNPC(npcs.elder.id)
  await game.step(600)
  expect(game.find('dialogLabel')).toBeNull()
  layerManager.uiPanelContainer!.close()
  await game.pressText('[主]初入仙途')
  await game.see('接受任务')
  // A touch anywhere agrees.
  await game.touch(gameData.winWidth - 5, gameData.winHeight - 5)
  await game.until('the task', () => tasksOf(player.role).find(FIRST))
})

play('nobody speaks to who has left with a window open', async game => {
  const player = await game.enter('云中鹤')
  const hand = new MenuHand(game)
  const { uiPanelContainer } = facade.layerManager
  const comeWithWindow = async () => {
    uiPanelContainer!.close()
    hand.scene.walkTester.walkToNPC(npcs.elder.id)
    await hand.press('role')
    await game.step(600)
    expect(game.find('dialogLabel')).toBeNull()
  }
  await comeWithWindow()
  // What he pressed in the window has sent him to the smith, and closed it.
  hand.scene.walkTester.walkToNPC(npcs.smith.id)
  uiPanelContainer!.close()
  await game.step(5)
  expect(game.find('dialogLabel')).toBeNull()
  await game.until('his talk', () => game.find('dialogLabel'))
  facade.layerManager.hideNpcPanel()

  // To another map he flies, as soon as the server answers.
  await comeWithWindow()
  const answer = holdAnswers(player)
  hand.scene.walkTester.walkToPoint(maps.valley.id, { x: 600, y: 600 })
  uiPanelContainer!.close()
  await game.step(30)
  expect(game.find('dialogLabel')).toBeNull()
  answer()
  await game.until('the valley', () => gameData.currentMapId === maps.valley.id)
  await game.arrive()
  await game.step(30)
  expect(game.find('dialogLabel')).toBeNull()
})
