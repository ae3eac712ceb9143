import { expect } from 'vitest'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'

const TREASURE = 20105

play('a newcomer gathers, fights and wins his treasure', async game => {
  const player = await game.enter()
  facade.copyMessageSender.sendEnterCopy(TREASURE)
  await game.see('扫清洞口的妖兽')
  await game.step(60)
  await game.photograph('newly-fight')
  const { hero } = player
  const slay = async () => {
    // He has heard the story before.
    await game.step(10)
    if (game.find('jumpBtn')) await game.press('jumpBtn')
    for (const monster of hero.zone!.monsters.values()) if (!monster.isDead) monster.hurt(monster.hp, hero)
  }
  await slay()
  await game.see('采集解封灵草')
  await game.step(30)
  await game.photograph('newly-gather')
  await game.press('ImageView_974199__3')
  await game.see('击退护宝的石将')
  await slay()
  await game.see('取回葫芦')
  await game.press('ImageView_974199__3')
  await game.see('领取 5')
  await game.step(20)
  await game.photograph('newly-won')
  await game.press('okBtn')
  await game.until('the way out', () => gameData.copyInfo.currentId <= 0)
  expect(game.find('okBtn')).toBeNull()
})
