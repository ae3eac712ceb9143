import { expect, vi } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { sendOwnGarden } from '../../../sandbox/server/features/home/updates'
import { GardenDriver } from '../../../tests/support/GardenDriver'
import { holdRequests } from '../../../tests/support/holdRequests'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'

const GANODERMA = 101
const RIPE_SECONDS = 180
const HOUR = 3600

play('29 pieces of a material make two alchemy batches, whose rewards are shown', async game => {
  const player = await game.enter('云中鹤')
  facade.moduleManager.openModule(ModuleIds.home, PanelTabType.homeLianDan)
  await game.step(20)
  await game.photograph('alchemy')
  await game.press('liandanBtn')
  await game.see('仙园炼丹收获：')
  await game.photograph('alchemy-result')
  expect(player.role.inventory.count(items.pillEssence)).toBe(9)
  await game.press('outBtn')
  await game.press('liandanBtn')
  await game.see('材料不足')
  await game.pressText('装备宝石')
  const bags = vi.spyOn(player.role.inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
  await game.step(100)
  await game.press('liandanBtn')
  await game.see('背包已满，请先清理物品')
  bags.mockRestore()
  player.role.inventory.removeByTemplate(items.gemShards, 20)
  // Wait, because only a few tips are shown at a time.
  await game.step(100)
  await game.press('liandanBtn')
  await game.see('炼丹失败')
  await game.step(20)
  expect(game.find('liandanBtn')!.opacity).toBe(255)
})

play('diamonds replace missing materials for better soil, which raises the harvest', async game => {
  const driver = await GardenDriver.start(game, garden => {
    garden.experience = 900
    garden.store.set(items.pillEssence, 20).set(items.stoneShards, 5)
  })
  await driver.open()
  await game.press('jinjieBtn')
  await game.step(20)
  await game.see('背包中的不算')
  await game.photograph('soil')
  await game.press('jinjieBtn')
  await game.see('是否花费70钻石购买材料进阶仙园？')
  const line = holdRequests(game)
  await game.pressText('确定')
  // The reply is late, a friend waters the garden, and the player presses again. This must not buy the next soil,
  // which costs more.
  sendOwnGarden(game.world.findPlayer(driver.role.id)!)
  await game.step(5)
  await game.press('jinjieBtn')
  await game.press('jinjieBtn')
  await game.see('请稍候')
  line.release()
  await game.see('+25%')
  await game.step(10)
  expect(game.texts().join()).not.toContain('是否花费')
  await driver.sow(GANODERMA)
  await driver.skipTime(RIPE_SECONDS)
  await game.press('landBtn')
  await game.see('仙园种植收获：')
  expect([driver.spentDiamonds, driver.role.inventory.count(items.pillEssence)]).toEqual([70, 62])
})

play(
  'the player can sow again after midnight, and stroke the egg at the server’s opening hour',
  async game => {
    game.world.openTime = game.clock.seconds - 2 * 24 * HOUR
    const driver = await GardenDriver.start(game, garden => {
      garden.today.plantings = garden.today.hunts = 3
      garden.strokes = 5
    })
    await driver.open()
    await game.press('feedBtn')
    await game.see('抚摸成功，还需14次唤醒灵宠')
    await game.press('landBtn')
    await game.see('今日播种次数已用完')
    await game.skip(12)
    await game.see('可播种：3次')
    await game.step(100)
    await game.press('feedBtn')
    await game.see('邀请好友帮你抚摸宝宝吧！')
    await game.skip(12)
    await game.step(100)
    await game.press('feedBtn')
    await game.see('抚摸成功，还需13次唤醒灵宠')
  },
)

play('a question that was open in the garden at the logout does not affect the next role', async game => {
  const driver = await GardenDriver.start(game, garden => {
    garden.strokes = 20
    garden.experience = 500
    garden.hunt = { type: 1, endsAt: game.clock.seconds + 100, prey: [items.petFood, 1] }
  })
  await driver.open()
  await game.press('huntBtn')
  await game.see('立刻完成狩猎')
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 1)
  await game.enter('听雪楼主')
  await game.step(60)
  expect(game.texts().filter(text => /仙园|狩猎|灵宠/.test(text))).toEqual([])
  await driver.open()
  await game.see('昵称：听雪楼主')
  expect([gameData.homeInfo.huntType, driver.spentDiamonds]).toEqual([0, 0])
})
