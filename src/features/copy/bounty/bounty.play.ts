import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { slay } from '../../../../tests/support/slay'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'

play('three bounties are exchanged, and one is earned alone', async game => {
  const player = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.bounties)
  await game.step(60)
  await game.openTab(PanelTabType.xuanshang)
  await game.see('免费刷新 3')
  await game.photograph('bounties')
  // Two quick touches exchange one.
  const card = game.find('itemLayer1')!
  const button = card.children[0]!.getChildByName('freshBtn')!
  new Finger().press(button)
  new Finger().press(button)
  await game.see('免费刷新 2')
  await game.step(60)
  expect(game.texts()).toContain('免费刷新 2')
  await game.press(card.children[0]!.getChildByName('fightBtn')!)
  await game.pressText('单人挑战')
  await game.until('the copy', () => gameData.copyInfo.currentId === 80006 && game.find('infoLabel1'))
  slay(player)
  slay(player)
  await game.see('挑战结果')
  await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  await game.press('outBtn')
  await game.see('剩余协助次数')
  await game.step(40)
  await game.photograph('bounties-earned')
  expect(gameData.bossItemList.xuanshangList.get(1)?.isKill).toBe(true)
})

play('when the hours of the bounties are over, their window closes and nothing is exchanged', async game => {
  const player = await game.enter('云中鹤')
  const { calendar } = game.world
  calendar.skipToEvent(TimedEvent.bounties)
  calendar.skipTo(calendar.findOpen(TimedEvent.bounties)!.to - 3)
  await game.step(10)
  await game.openTab(PanelTabType.xuanshang)
  await game.see('免费刷新 3')
  await game.until('the end', () => !facade.layerManager.uiPanelContainer!.parent)
  await game.step(60)
  const before = countMoney(player.role!, 'anyDiamonds')
  // A press that was on its way, four times
  for (let press = 0; press < 4; press++) facade.copyMessageSender.sendXuanshangFresh(1)
  await game.see('活动已结束')
  expect(countMoney(player.role!, 'anyDiamonds')).toBe(before)
})
