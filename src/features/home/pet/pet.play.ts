import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import { GardenDriver } from '../../../../tests/support/GardenDriver'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'

const HUNT = 120
const GROWN = 4

play('the egg hatches with its twentieth stroke, and feeding makes the pet grow', async game => {
  const driver = await GardenDriver.start(game, ({ role }) => {
    role.inventory.add([[items.petFood, 95]])
  })
  driver.garden.strokes = 18
  await driver.open()
  await driver.friendDoes('strokeFriendEgg')
  await game.see('还需抚摸1次')
  await game.press('feedBtn')
  await game.see('抚摸成功，灵宠醒了哦~')
  await game.see('Lv.1')
  await game.photograph('pet-awake')
  const nest = game.find('nestImg')!
  const [cub] = nest.children
  await game.press('feedBtn')
  await game.see('好好吃~~~')
  await game.see(`Lv.${GROWN}`)
  await game.step(20)
  await game.photograph('pet-grown')
  expect([driver.role.inventory.count(items.petFood), nest.children.includes(cub!)]).toEqual([0, false])
  await game.press('feedBtn')
  await game.see('饿死朕了，快来喂我！')
})

play('the pet’s hunt goes on in a hidden browser tab, and is rewarded once', async game => {
  const driver = await GardenDriver.start(game, garden => {
    garden.strokes = 20
  })
  await driver.open()
  await game.press('huntBtn')
  await game.see('仙园2级可狩猎!')
  await game.photograph('pet-too-young')

  driver.garden.experience = 150
  await driver.friendDoes('feedFriendPet')
  await game.press('huntBtn')
  await game.step(20)
  await game.photograph('pet-hunts')
  await game.press('huntBtn2')
  await game.see('是否花费20钻石狩猎。')
  await game.pressText('确定')
  await game.step(40)
  // The price falls while the pet is away, and nothing is paid when it is back.
  await game.press('huntBtn')
  await game.see('是否花费4钻石立刻完成狩猎。')
  await game.photograph('pet-away')
  await driver.sleep(HUNT)
  await game.pressText('确定')
  await game.see('狩猎完成')
  expect(driver.spentDiamonds).toBe(20)
  const button = game.find('huntBtn')!
  for (let i = 0; i < 2; i++) new Finger().press(button)
  await game.see('仙园狩猎收获：')
  await game.photograph('pet-prey')
  await game.press('outBtn')
  await game.step(30)
  expect([driver.garden.hunt, driver.garden.experience, gameData.homeInfo.liandanRewardList.length]).toEqual([
    null,
    170,
    1,
  ])
  expect(game.find('outBtn')).toBeNull()
})
