import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { befriend, unfriend } from '../../../../sandbox/server/friends'
import { Finger } from '../../../../tests/support/Finger'
import { GardenDriver } from '../../../../tests/support/GardenDriver'
import { holdRequests } from '../../../../tests/support/holdRequests'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'

const GANODERMA = 101
const RIPE_SECONDS = 180
const DRY_SECONDS = 60
const [SPROUT, , FRUIT] = [1000, 1001, 1002]

play('the player sows, a friend waters and steals, and a double press harvests once', async game => {
  const driver = await GardenDriver.start(game)
  const menu = new MenuDriver(game)
  await menu.press('fold')
  await game.step(30)
  await menu.press('home')
  await game.press('landBtn')
  await game.step(20)
  await game.photograph('garden-seeds')
  await game.pressText('种植')
  await game.until('sprouts', () => driver.listCrops().length === 4)
  expect([driver.garden.seedId, driver.listCrops()]).toEqual([GANODERMA, Array(4).fill(SPROUT)])
  await game.photograph('garden-sprouts')

  const [plant] = game.find('land1')!.children
  await driver.friendDoes('strokeFriendEgg')
  expect([driver.garden.strokes, game.find('land1')!.children]).toEqual([1, [plant]])
  await driver.skipTime(DRY_SECONDS + 1)
  const { seedTime } = driver.garden
  await driver.friendDoes('waterFriend')
  expect(driver.garden.seedTime).toBeLessThan(seedTime)

  // One second before the crop is ripe.
  await driver.skipTime(driver.garden.secondsToRipe - 1)
  await game.step(30)
  expect(game.texts()).not.toContain('可收获')
  await game.see('可收获')
  await game.step(5)
  expect(driver.listCrops()).toEqual(Array(4).fill(FRUIT))
  await game.photograph('garden-ripe')
  await driver.friendDoes('stealFromFriend')
  const button = game.find('landBtn')!
  for (let i = 0; i < 2; i++) new Finger().press(button)
  await game.see('仙园种植收获：')
  expect(game.texts()).not.toContain('挑战结果')
  await game.photograph('garden-harvest')
  expect(
    [driver.role, driver.friend.role].map(({ inventory }) => inventory.count(items.pillEssence)),
  ).toEqual([19, 1])
  expect([driver.listCrops(), driver.garden.experience]).toEqual([[], 40])
})

play('speeding up a crop never costs more than was asked, and nothing if it is ripe', async game => {
  const driver = await GardenDriver.start(game)
  await driver.sow(GANODERMA)
  await driver.open()
  // One diamond for each of four plots and each started half minute.
  await game.press('landBtn')
  await game.see('是否花费24钻石加速庄稼')
  await game.photograph('garden-price')
  await driver.skipTime(DRY_SECONDS + 1)
  await driver.friendDoes('waterFriend')
  await game.pressText('确定')
  await game.see('加速成功')
  expect([driver.spentDiamonds, driver.garden.secondsSinceRipe >= 0]).toEqual([16, true])

  await game.press('landBtn')
  await game.press('outBtn')
  await driver.sow(GANODERMA)
  await game.press('landBtn')
  await game.see('是否花费')
  await driver.skipTime(RIPE_SECONDS)
  await game.pressText('确定')
  await game.step(30)
  expect([driver.spentDiamonds, driver.garden.seedId]).toEqual([16, GANODERMA])
})

play('a speed-up that comes too late is free, and is reported as unnecessary', async game => {
  const driver = await GardenDriver.start(game)
  await driver.sow(GANODERMA)
  driver.garden.seedTime -= RIPE_SECONDS - 4
  // When a friend strokes the egg, the server sends the garden, now with the changed `seedTime`.
  await driver.friendDoes('strokeFriendEgg')
  await driver.open()
  await game.press('landBtn')
  await game.see('是否花费')
  const line = holdRequests(game)
  await game.pressText('确定')
  await game.step(180)
  line.release()
  await game.see('作物不需要加速')
  await game.step(10)
  expect(game.texts()).not.toContain('加速成功')
  expect(driver.spentDiamonds).toBe(0)
})

play('a visited garden shows what its owner does, and the visit ends with the friendship', async game => {
  const driver = await GardenDriver.start(game)
  const { friendGarden } = driver
  friendGarden.strokes = 19
  await driver.friendDoes('plant', GANODERMA)
  await driver.skipTime(RIPE_SECONDS)
  befriend(driver.role, game.addGuest('乙', { level: 60 }).role)
  await driver.open()
  await driver.openDrawer()
  await game.photograph('garden-drawer')
  await game.pressText('甲')
  await game.see('昵称：甲')
  await game.step(20)
  expect(driver.listCrops()).toEqual(Array(4).fill(FRUIT))
  await game.press('landBtn')
  await game.see('采摘成功！今日可采摘49次')
  // Wait, because only a few tips are shown at a time.
  await game.step(100)
  await game.press('feedBtn')
  await game.see('你调戏了别人家的灵宠蛋')
  await game.see('Lv.1')
  await game.photograph('garden-visit')
  expect([
    friendGarden.theftsFromCrop,
    friendGarden.isPetHatched,
    driver.role.inventory.count(items.pillEssence),
  ]).toEqual([1, true, 1])

  await driver.friendDoes('harvest', 0)
  expect([driver.listCrops(), game.find('landBtn')]).toEqual([[], null])
  await driver.friendDoes('plant', 301)
  expect(driver.listCrops()).toEqual(Array(4).fill(SPROUT + 6))
  unfriend(driver.role, driver.friend.role)
  await game.see('昵称：青云')
  await game.step(40)
  expect(game.texts()).not.toContain('甲')
  await game.press('closeBtn')
  expect(game.find('landBtn')).toBeNull()
})

play('a double tap on the way home from a friend stays in the own garden', async game => {
  const driver = await GardenDriver.start(game)
  await driver.open()
  await driver.openDrawer()
  await game.pressText('甲')
  await game.see('昵称：甲')
  await game.step(30)
  await game.doubleTap(game.find('closeBtn')!)
  await game.see('昵称：青云')
  await game.press('closeBtn')
  expect(game.find('closeBtn')).toBeNull()
})

play('a double tap waters the crop and does not pay for its growth', async game => {
  const driver = await GardenDriver.start(game)
  await driver.open()
  await driver.sow(GANODERMA)
  // As if the player had switched off the questions before payments.
  vi.spyOn(facade.noAlertUtils, 'getIsShow').mockReturnValue(false)
  await driver.skipTime(DRY_SECONDS + 1)
  const { seedTime } = driver.garden
  await game.doubleTap(game.find('landBtn')!)
  await game.until('water', () => driver.garden.seedTime < seedTime)
  await game.step(20)
  expect(driver.spentDiamonds).toBe(0)
})

play('if no friend has a garden, the list shows the level at which they get one', async game => {
  const driver = await GardenDriver.start(game)
  unfriend(driver.role, driver.friend.role)
  befriend(driver.role, game.addGuest('乙', { level: LevelType.homeLevel - 1 }).role)
  await driver.open()
  await driver.openDrawer()
  await game.see(`${LevelType.homeLevel}级起才有`)
})

play('a double press on the drawer of friends leaves it closed', async game => {
  const driver = await GardenDriver.start(game)
  await driver.open()
  const drawer = game.find('friendBtn')!
  const { y } = drawer
  const handle = drawer.toScene({ x: drawer.width / 2, y: drawer.height - 20 })
  for (let i = 0; i < 2; i++) new Finger().tap(handle.x, handle.y)
  await game.step(60)
  expect(drawer.y).toBe(y)
  await driver.openDrawer()
  expect(drawer.y).toBeGreaterThan(y)
})

play(
  'a press meant for a friend’s garden that has just closed does nothing in the player’s own',
  async game => {
    const driver = await GardenDriver.start(game)
    await driver.friendDoes('plant', GANODERMA)
    await driver.open()
    await driver.sow(GANODERMA)
    // As if the player had switched off the questions before payments.
    vi.spyOn(facade.noAlertUtils, 'getIsShow').mockReturnValue(false)
    await driver.skipTime(DRY_SECONDS + 1)
    await driver.openDrawer()
    await game.pressText('甲')
    await game.see('昵称：甲')
    await game.step(20)
    const button = game.find('landBtn')!
    const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
    const finger = new Finger().down(x, y)
    unfriend(driver.role, driver.friend.role)
    await game.see('昵称：青云')
    finger.up(x, y)
    new Finger().tap(x, y)
    const { seedTime } = driver.garden
    await game.step(20)
    expect([driver.spentDiamonds, driver.garden.seedTime]).toEqual([0, seedTime])
    // Half a second later a press counts for the player's own crop.
    await game.step(20)
    await game.press('landBtn')
    await game.until('water', () => driver.garden.seedTime < seedTime)
  },
)
