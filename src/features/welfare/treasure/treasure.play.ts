import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { pay } from '../../../../sandbox/server/goods'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { EventNames } from '../../../data/EventNames'
import { drawProgressReply, drawReply } from '../welfareMessages'

async function openTreasure(game: Game) {
  facade.dispatcher.tell(EventNames.open_luckyTreasurePanel, 1)
  await game.see('幸运寻宝')
  await game.step(60)
}

const tokens = ({ role }: ActivePlayer) => role.inventory.count(items.luckyToken)
const isFree = () => gameData.isShowGetTip && facade.layerManager.mapLayer.visible

play('the lucky treasure’s light stops on the drawn prize, and ten draws show ten prizes', async game => {
  const player = await game.enter('云中鹤')
  await openTreasure(game)
  const fly = vi.spyOn(facade.commonTick, 'addGetItemEffect')
  await game.photograph('treasure')
  const before = tokens(player)
  await game.press('okBtn1')
  // While the light runs, the other buttons do nothing.
  await game.press('okBtn10')
  await game.press('closeBtn')
  await game.until('a prize', () => game.find('outBtn'))
  const [[prize, count]] = gameData.welfareInfo.itemAwardList as [[number, number]]
  const row = gameData.allTemplates.luckyTreasureTemplateList.getInfoById(1)!
  const cell = row.showItemList.findIndex(([id, amount]) => id === prize && amount === count) + 1
  const { x, y } = game.find('selectIcon1')!
  expect([x, y]).toEqual([game.find(`cell${cell}`)!.x, game.find(`cell${cell}`)!.y])
  expect(before - tokens(player)).toBe(1)
  await game.step(30)
  await game.photograph('treasure-prize')
  await game.until('the end of the prize view', () => !game.find('outBtn'))
  // The view has closed by itself while the player was tapping a prize.
  const rest = tokens(player)
  new Finger().press(game.find('okBtn10')!)
  await game.step(30)
  expect(tokens(player)).toBe(rest)
  await game.press('okBtn10')
  await game.until('ten prizes', () => game.find('outBtn'))
  // No prize was shown before the light had stopped.
  expect(fly).not.toHaveBeenCalled()
  await game.step(30)
  await game.photograph('treasure-prizes')
  // The fourth prize lies above the button for ten more draws.
  const left = tokens(player)
  new Finger().press(game.find('cell4')!)
  await game.step(5)
  expect(tokens(player)).toBe(left)
  await game.press('outBtn')
  await game.see('第一轮寻宝: 11次')
  // The first reward box requires ten draws.
  const boxes = player.role.inventory.count(items.silverBox)
  await game.press('awardBtn1')
  await game.until('a stamp', () => game.find('hasGetFlag1')?.visible)
  expect(player.role.inventory.count(items.silverBox) - boxes).toBe(1)
  await game.press('closeBtn')
  await game.step(5)
  expect(isFree()).toBe(true)
})

play('the lucky treasure can be closed if no answer comes, and still shows a late prize', async game => {
  const player = await game.enter('云中鹤')
  await openTreasure(game)
  const receive = vi.spyOn(game.world, 'receive').mockImplementation(() => {})
  await game.press('okBtn1')
  await game.step(300)
  await game.press('closeBtn')
  expect(game.find('okBtn1')).not.toBeNull()
  await game.step(240)
  receive.mockRestore()
  player.post(drawReply, { cell: 3, itemType: 0, items: [[items.godIron, 5]] })
  await game.until('the late prize', () => game.find('outBtn'))
  await game.press('outBtn')
  await game.press('closeBtn')
  await game.step(5)
  expect([game.find('okBtn1'), isFree()]).toEqual([null, true])
})

play('a draw of the lucky treasure with full bags costs nothing, and a message says why', async game => {
  const player = await game.enter('云中鹤')
  const before = tokens(player)
  await openTreasure(game)
  vi.spyOn(player.role.inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
  await game.press('okBtn10')
  await game.see('背包已满，请先清理物品')
  await game.step(5)
  await game.press('closeBtn')
  await game.step(5)
  expect([game.find('okBtn1'), isFree(), tokens(player)]).toEqual([null, true, before])
})

play('the lucky treasure closes at the end of its round, but first finishes a running draw', async game => {
  const player = await game.enter('云中鹤')
  await openTreasure(game)
  player.post(drawProgressReply, { count: 60, claimed: [2] })
  await game.until('two boxes', () => game.find('awardBtn1')?.visible && game.find('awardBtn3')?.visible)
  expect(game.find('hasGetFlag2')?.visible).toBe(true)
  await game.press('okBtn1')
  await game.skip(13)
  expect(game.find('okBtn1')).not.toBeNull()
  await game.until('the closing of the panel', () => !game.find('okBtn1'))
  expect(isFree()).toBe(true)
})

play('a player without tokens for the lucky treasure is led to where he can get some', async game => {
  const player = await game.enter('云中鹤')
  pay(player, { things: [[items.luckyToken, tokens(player)]] })
  await openTreasure(game)
  await game.press('okBtn1')
  await game.pressText('特惠商店')
  await game.see('特惠限购')
  expect(isFree()).toBe(false)
  facade.layerManager.uiPanelContainer!.close()
  expect(isFree()).toBe(true)
})
