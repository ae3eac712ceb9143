import { expect } from 'vitest'
import { copyBookOf } from '../../../../sandbox/server/features/copies/CopyBook'
import { Finger } from '../../../../tests/support/Finger'
import { findLowestY } from '../../../../tests/support/findLowestY'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { ShopLimitTemplateInfo } from '../../../data/templates/ShopTemplateList'
import type { Label } from '../../../engine/Label'

play('each page of the copy window opens, and so does the shop of the sky tower', async game => {
  await game.enter('云中鹤')
  for (const page of [1, 2, 3, 4, 5, 6, 7]) {
    await game.openTab(PanelTabType.copy, page)
    await game.step(60)
    await game.photograph(`copy-${page}`)
    await game.press('closeBtn')
    await game.step(10)
  }
  // This immortal rank opens the shop.
  gameData.selfPlayerInfo!.xianwei = 8
  await game.openTab(PanelTabType.copy, 5)
  await game.press('shopBtn1')
  await game.see('黑市商店')
  await game.step(40)
  await game.photograph('copy-shop')
  await game.press('closeBtn')
  await game.openTab(PanelTabType.copy, 6)
  expect(gameData.copyInfo.currentId).toBe(0)
})

play('a swipe turns the pages of the cultivation copy and of the equipment copy', async game => {
  await game.enter('云中鹤')
  for (const page of [1, 2]) {
    await game.openTab(PanelTabType.copy, page)
    await game.step(30)
    const turn = async (way: number) => {
      const layer = game.find('clickLayer')!
      const { x, y } = layer.toScene({ x: layer.width / 2, y: layer.height - 20 })
      new Finger()
        .down(x, y)
        .move([x + way / 2, y], [x + way, y])
        .up(x + way, y)
      await game.step(30)
      return game.texts().join()
    }
    const last = game.texts().join()
    expect(await turn(200)).not.toBe(last)
    expect(await turn(-200)).toBe(last)
  }
})

play('the copy window can be closed during a swipe', async game => {
  await game.enter('云中鹤')
  for (const page of [1, 2]) {
    await game.openTab(PanelTabType.copy, page)
    await game.step(30)
    const layer = game.find('clickLayer')!
    const { x, y } = layer.toScene({ x: layer.width / 2, y: layer.height - 20 })
    const thumb = new Finger().down(x, y).move([x + 200, y])
    await game.press('closeBtn')
    thumb.up(x + 200, y)
  }
})

play('the figures of bosses in the equipment copy stay inside their frames', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.copy, 2)
  await game.see('阵灵秘境')
  await game.step(60)
  for (const half of [1, 2]) {
    expect(findLowestY(game.find(`characterLayer${half}`)!)).toBeGreaterThan(
      findLowestY(game.find(`bg${half}`)!),
    )
  }
})

play('the last page of the equipment copy is full although the number of bosses is odd', async game => {
  await game.enter('云中鹤')
  gameData.selfPlayerInfo!.xianwei = 8
  await game.openTab(PanelTabType.copy, 2)
  await game.see('阵灵秘境')
  await game.see('神剑秘境')
})

play('panels above a window close with it when the map changes', async game => {
  await game.enter('云中鹤')
  gameData.selfPlayerInfo!.xianwei = 8
  const { layerManager } = facade
  const ways = [
    [PanelTabType.copy, 5, 'shopBtn1'],
    [PanelTabType.boss_world, 0, 'itemLayer__1', 0],
    [PanelTabType.property, 0, 'renameBtn'],
  ] as const
  for (const [tab, page, button, cell] of ways) {
    await game.openTab(tab, page)
    await game.press(button, cell)
    await game.until(
      'the panel above the window',
      () => layerManager.windows.length > 0 || layerManager.hasQuestion,
    )
    layerManager.onSceneChange()
    expect([button, layerManager.hasWindow]).toEqual([button, false])
  }
})

play('the page of the demon tower shows the best player with the last level that he has won', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.copy, 4)
  const { copyTemplateList } = gameData.allTemplates
  const { missions } = copyTemplateList.getCopy(copyTemplateList.YAOTA_COPYID)!
  // The best player is the player himself.
  await game.until('the name of the best player', () => game.find<Label>('infoLabel1')?.text === '云中鹤')
  expect(game.find<Label>('infoLabel2')!.text).toBe(missions[40 - 1]!.name)
})

play(
  'at midnight the open copy window updates its materials, its entries and the goods of its shop',
  async game => {
    const { role } = await game.enter('云中鹤')
    copyBookOf(role).get(50101).currentEnterCount = 2
    facade.copyTester.enterCopy(50101, 0)
    await game.until('the copy', () => gameData.copyInfo.currentId === 50101 && game.find('infoLabel1'))
    facade.copyTester.exitCopy()
    await game.until(
      'the map',
      () => gameData.copyInfo.currentId <= 0 && facade.panelQuote.getLoadingPercent() === 0,
    )
    const findDay = () => game.texts().find(text => text.startsWith('今日主掉落'))
    await game.openTab(PanelTabType.copy, 3)
    await game.see('今日剩余挑战：3次')
    // The material of Wednesday.
    const materials = findDay()
    expect(materials).toBe('今日主掉落：飞羽进阶丹')
    await game.press('fightBtn')
    await game.see('100钻石')
    await game.skip(13)
    await game.until('other materials', () => findDay() !== materials)
    await game.see('今日剩余挑战：6次')
    // The question was about yesterday's materials, so a yes does not enter any more.
    await game.pressText('确定')
    await game.step(60)
    expect(gameData.copyInfo.currentId).toBeLessThan(1)

    await game.press('closeBtn')
    gameData.selfPlayerInfo!.xianwei = 8
    await game.openTab(PanelTabType.copy, 5)
    await game.press('shopBtn1')
    await game.step(60)
    const goods = game.texts().filter(text => text.endsWith('石'))
    await game.skip(24)
    await game.until('other goods', () => goods.some(name => !game.texts().includes(name)))
  },
)

play(
  'the material copy can be entered once the player has reached its task of the main story',
  async game => {
    game.world.addRole('乙', 301, '乙', 1, 50)
    const enter = async (name: string) => {
      await game.enter(name)
      await game.openTab(PanelTabType.copy, 3)
      await game.press('fightBtn')
    }
    await enter('乙')
    await game.see('请先完成主线任务后再来挑战')
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await enter('云中鹤')
    await game.until('the copy', () => gameData.copyInfo.currentId === 50101)
  },
)

play('earlier purchases count towards the daily limit of an item in the shop', async game => {
  const player = await game.enter('云中鹤')
  gameData.selfPlayerInfo!.xianwei = 8
  await game.openTab(PanelTabType.copy, 5)
  await game.press('shopBtn1')
  const { shopTemplateList } = gameData.allTemplates
  const goods = shopTemplateList.getShopTempListByType(101).find(row => row instanceof ShopLimitTemplateInfo)!
  const { name } = goods.itemTemplateInfo!
  const before = player.role.inventory.count(goods.templateId)
  const buy = async (count: number) => {
    await game.step(100)
    await game.pressText(name)
    await game.press(`numBtn${count}`)
    await game.press('buyBtn')
    await game.step(20)
    return player.role.inventory.count(goods.templateId) - before
  }
  expect(await buy(3)).toBe(3)
  expect(await buy(5)).toBe(3)
  await game.see('超过限购数量')
  expect(await buy(2)).toBe(5)
  await game.step(100)
  await game.pressText(name)
  await game.see('该物品已售罄')
})
