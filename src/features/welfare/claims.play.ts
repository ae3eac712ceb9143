import { expect, vi } from 'vitest'
import { countMoney } from '../../../sandbox/server/money'
import type { ActivePlayer } from '../../../sandbox/server/Player'
import { Finger } from '../../../tests/support/Finger'
import { findCell, findTextNode } from '../../../tests/support/findNode'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { holdRequests } from '../../../tests/support/holdRequests'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { PanelTabType } from '../../data/PanelTabType'

/** How long the connection hangs, in frames. */
const STALL = 600

const { feiXian, loginGift, open, welfare } = PanelTabType

/** Rewards that can be claimed, each with its window and the text of its button. */
const CLAIMS = [
  { name: 'the login gift', tab: loginGift, text: '领取' },
  { name: 'a goal of the race', tab: open, text: '领 取' },
  { name: 'a goal of the first week', tab: feiXian, text: '领 取' },
  { name: 'an exchange', tab: welfare, page: 4, text: '领 奖' },
]

/** Everything that the player owns, as a text that can be compared. */
function listPossessions({ role: { inventory, self } }: ActivePlayer) {
  const things = inventory.listAll().map(({ templateId, count }) => `${templateId}×${count}`)
  return [...things, self.exp, ...self.money.amounts].join()
}

play('rewards can still be claimed after the bags were full or the connection hung', async game => {
  const player = await game.enter('云中鹤')
  const { inventory } = player.role
  for (const { name, tab, page, text } of CLAIMS) {
    const bags = vi.spyOn(inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
    await game.openTab(tab, page)
    await game.step(100)
    const held = listPossessions(player)
    // Rewards that can be claimed are at the top of a list.
    const find = () => findTextNode(findCell(game.find('listView'), 0) ?? game.scene, text)!
    const waiting = () => game.texts().filter(each => each === text).length
    const claims = waiting()
    await game.press(find())
    await game.see('背包已满，请先清理物品')
    await game.step(100)
    expect([listPossessions(player), waiting()], name).toEqual([held, claims])

    bags.mockRestore()
    const line = holdRequests(game)
    const claim = find()
    await game.press(claim)
    await game.step(STALL)
    expect([listPossessions(player), waiting()], name).toEqual([held, claims])
    new Finger().press(claim)
    line.release()
    await game.until(`${name} is given`, () => waiting() < claims)
    await game.step(30)
    expect(waiting(), name).toBe(claims - 1)
    expect(listPossessions(player), name).not.toBe(held)
    facade.layerManager.uiPanelContainer!.close()
  }
})

play('a late answer and an open question are not shown to the next role', async game => {
  const player = await game.enter('云中鹤')
  const { role } = player
  const money = () => countMoney(role, 'anyDiamonds')
  const before = money()
  await game.openTab(welfare, 5)
  const releaseAnswers = holdAnswers(player)
  await game.press('getBtn3')
  facade.layerManager.uiPanelContainer!.close()
  await game.step(5)
  releaseAnswers()
  await game.openTab(welfare, 5)
  await game.until('a signed Wednesday', () => game.find('hasGotFlag3')?.visible)

  // At midnight the question whether to pay for Monday is closed.
  await game.press('getBtn1')
  await game.see('补签领取奖励吗')
  await game.skip(13)
  await game.until('no question', () => !game.texts().some(text => text.includes('补签领取奖励吗')))
  expect(money()).toBe(before)

  await game.openTab(welfare, 5)
  await game.press('getBtn1')
  await game.see('补签领取奖励吗')
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  const next = await game.enter('听雪楼主')
  await game.step(60)
  expect(game.texts().some(text => text.includes('补签'))).toBe(false)
  const { welfareInfo, openInfo } = gameData
  // The only record is the next player's own: he has won the appearance rush at midnight.
  const claims = openInfo.selfInfoList.map(({ id }) => id)
  expect([welfareInfo.weekSignHasGotList, openInfo.loginGiftAwardList, claims]).toEqual([[], [], [3001]])
  expect([next.role === role, money()]).toEqual([false, before])
})
