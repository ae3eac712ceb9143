import { expect } from 'vitest'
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
