import { expect } from 'vitest'
import { maps, npcs } from '../../../../sandbox/content/ids'
import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'

const FIRST = storyRows[0]!.id

play('the first task can be accepted and handed in', async game => {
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
  await game.until('the end of the task', () => !tasksOf(player.role).find(FIRST))
  await game.step(30)
  // The panel has closed, and the same NPC offers the next task.
  expect(game.find('taskBtn')).toBeNull()
  facade.layerManager.showNpcPanel(npcs.smith.id)
  await game.see('竹林试剑')
})

play('icons that the NPC’s panel would partly cover are hidden until it closes', async game => {
  await game.enter()
  await game.step(30)
  const driver = new MenuDriver(game)
  const shown = () => [...driver.listIcons(), ...(driver.menu.companionPreview!.visible ? ['preview'] : [])]
  const before = shown()
  facade.layerManager.showNpcPanel(npcs.elder.id)
  const cut = before.filter(name => !shown().includes(name))
  expect(cut.sort()).toEqual(['charge', 'chat', 'preview', 'set', 'vip'])
  await game.press('closeBtn')
  expect(shown()).toEqual(before)
})

play('an NPC’s panel closes when a task is accepted, even if it was reopened meanwhile', async game => {
  const player = await game.enter()
  const agreeTwice = async (open: () => unknown) => {
    await open()
    const releaseAnswers = holdAnswers(player)
    await game.press('taskBtn')
    await open()
    await game.see('初入仙途')
    releaseAnswers()
    await game.step(5)
    expect([game.find('taskBtn'), game.find('dialogLabel')]).toEqual([null, null])
  }
  await agreeTwice(() => {
    facade.layerManager.showNpcPanel(npcs.elder.id)
    return game.pressText('[主]初入仙途')
  })
  await agreeTwice(() => facade.layerManager.showNpcPanel(npcs.smith.id))
})

play('an NPC’s panel and a window are never open at the same time', async game => {
  const player = await game.enter()
  const driver = new MenuDriver(game)
  const { layerManager } = facade
  layerManager.showNpcPanel(npcs.elder.id)
  await driver.press('role')
  await game.until('the bag', () => game.find('bagLayer'))
  expect(game.find('dialogLabel')).toBeNull()
  // The player opens his bag while his character walks to the elder.
  driver.scene.walkTester.walkToNPC(npcs.elder.id)
  await game.step(600)
  expect(game.find('dialogLabel')).toBeNull()
  layerManager.uiPanelContainer!.close()
  await game.pressText('[主]初入仙途')
  await game.see('接受任务')
  // A touch anywhere accepts the task.
  await game.touch(gameData.winWidth - 5, gameData.winHeight - 5)
  await game.until('the task', () => tasksOf(player.role).find(FIRST))
})

play('no NPC speaks to a player who walked away while a window was open', async game => {
  const player = await game.enter('云中鹤')
  const driver = new MenuDriver(game)
  const { uiPanelContainer } = facade.layerManager
  const comeWithWindow = async () => {
    uiPanelContainer!.close()
    driver.scene.walkTester.walkToNPC(npcs.elder.id)
    await driver.press('role')
    await game.step(600)
    expect(game.find('dialogLabel')).toBeNull()
  }
  await comeWithWindow()
  // As if a button in the window had sent the player to the smith, and closed the window
  driver.scene.walkTester.walkToNPC(npcs.smith.id)
  uiPanelContainer!.close()
  await game.step(5)
  expect(game.find('dialogLabel')).toBeNull()
  await game.until('his talk', () => game.find('dialogLabel'))
  facade.layerManager.hideNpcPanel()

  // The way to another map begins when the server has answered.
  await comeWithWindow()
  const releaseAnswers = holdAnswers(player)
  driver.scene.walkTester.walkToPoint(maps.valley.id, { x: 600, y: 600 })
  uiPanelContainer!.close()
  await game.step(30)
  expect(game.find('dialogLabel')).toBeNull()
  releaseAnswers()
  await game.until('the valley', () => gameData.currentMapId === maps.valley.id)
  await game.arrive()
  await game.step(30)
  expect(game.find('dialogLabel')).toBeNull()
})
