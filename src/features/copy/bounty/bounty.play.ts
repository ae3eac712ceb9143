import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { killMonsters } from '../../../../tests/support/killMonsters'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'
import { AwardType } from '../../../data/templates/AwardTemplateList'
import { findBossAwards } from '../bossAwards'

play('two quick presses exchange a bounty only once, and a player can win a bounty alone', async game => {
  const player = await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.bounties)
  await game.step(60)
  await game.openTab(PanelTabType.xuanshang)
  await game.see('免费刷新 3')
  await game.step(60)
  await game.photograph('bounties')
  // The second press comes after the server's answer, before the player can have seen the new bounty.
  const card = game.find('itemLayer1')!
  await game.doubleTap(card.children[0]!.getChildByName('freshBtn')!)
  await game.see('免费刷新 2')
  await game.step(60)
  expect(game.texts()).toContain('免费刷新 2')
  await game.press(card.children[0]!.getChildByName('fightBtn')!)
  await game.pressText('单人挑战')
  await game.until('the copy', () => gameData.copyInfo.currentId === 80006 && game.find('infoLabel1'))
  killMonsters(player)
  killMonsters(player)
  await game.see('挑战结果')
  await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  await game.press('outBtn')
  await game.see('剩余协助次数')
  await game.step(40)
  await game.photograph('bounties-earned')
  expect(gameData.bossItemList.xuanshangList.get(1)?.isKill).toBe(true)
})

play('a bounty with more stars pays more', async game => {
  await game.enter('云中鹤')
  game.world.calendar.skipToEvent(TimedEvent.bounties)
  await game.step(30)
  const pay = new Map<number, number>()
  for (let exchange = 0; exchange < 20; exchange++) {
    for (const { bossId, star } of gameData.bossItemList.xuanshangList.values())
      pay.set(star, findBossAwards(AwardType.bounty, bossId)![0]![1]!)
    for (const position of [1, 2, 3]) facade.copyMessageSender.sendXuanshangFresh(position)
    await game.step(2)
  }
  const byStars = [...pay].sort(([one], [other]) => one - other).map(([, count]) => count)
  expect(byStars.length).toBeGreaterThan(3)
  expect(byStars).toEqual([...byStars].sort((one, other) => one - other))
})

play(
  'at the end of the event the window of the bounties closes, and late exchanges cost nothing',
  async game => {
    const player = await game.enter('云中鹤')
    const { calendar } = game.world
    calendar.skipToEvent(TimedEvent.bounties)
    calendar.skipTo(calendar.findOpenEvent(TimedEvent.bounties)!.to - 3)
    await game.step(10)
    await game.openTab(PanelTabType.xuanshang)
    await game.see('免费刷新 3')
    await game.until('the end of the event', () => !facade.layerManager.uiPanelContainer!.parent)
    await game.step(60)
    const before = countMoney(player.role!, 'anyDiamonds')
    // Four requests that arrive after the end of the event
    for (let press = 0; press < 4; press++) facade.copyMessageSender.sendXuanshangFresh(1)
    await game.see('活动已结束')
    expect(countMoney(player.role!, 'anyDiamonds')).toBe(before)
  },
)
