import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import { findCell, findTextNode } from '../../../../tests/support/findNode'
import { play } from '../../../../tests/support/play'
import { PanelTabType } from '../../../data/PanelTabType'

play('the reward for a whole day can be claimed after its four goals', async game => {
  const player = await game.enter('云中鹤')
  const { inventory } = player.role
  const boxes = inventory.count(items.silverBox)
  await game.openTab(PanelTabType.feiXian)
  await game.see('0/50')
  await game.photograph('goals')
  await game.pressText('渐入佳境')
  await game.see('第2天开放')
  // The player has no task that would count these, too.
  game.world.actionDone.emit(player, 'kill', 0, 60)
  game.world.actionDone.emit(player, 'strengthen', 1, 5)
  await game.step(5)
  for (let goal = 0; goal < 4; goal++) {
    await game.press(findTextNode(game.find('listView')!, '领 取')!)
    await game.step(20)
  }
  await game.photograph('goals-claimed')
  // The last button left claims the reward for the whole day.
  await game.pressText('领 取')
  await game.until('the day’s gift', () => inventory.count(items.silverBox) === boxes + 1)
  await game.step(20)
  expect(game.texts()).not.toContain('领 取')
  await game.skip(13)
  await game.until('a closed window', () => !game.texts().includes('初入仙途'))
  await game.openTab(PanelTabType.feiXian)
  await game.pressText('渐入佳境')
  await game.see('第2天总奖励')
})

play('a player who claims two goals one after the other gets both rewards', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(PanelTabType.feiXian)
  await game.see('0/50')
  const places = [0, 1].map(row => {
    const label = findTextNode(findCell(game.find('listView'), row)!, '领 取')!
    return label.toScene({ x: label.width / 2, y: label.height / 2 })
  })
  const diamonds = countMoney(role, 'boundDiamonds')
  for (const { x, y } of places) {
    new Finger().tap(x, y)
    await game.step(80)
  }
  expect(countMoney(role, 'boundDiamonds')).toBe(diamonds + 20)
  // Then the claimed goals move to the end.
  await game.until(
    'other goals at the top',
    () => !findTextNode(findCell(game.find('listView'), 0)!, '65/20'),
  )
})
