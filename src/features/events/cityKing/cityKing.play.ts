import { expect } from 'vitest'
import { describeCityKing } from '../../../../sandbox/server/features/cityKing'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { gameData } from '../../../core/roots'

const WORSHIP_REWARD = 10_000

play("a player can worship the city's king once a day, and look at the king's equipment", async game => {
  // The king is 云中鹤, who is offline.
  await game.enter('听雪楼主')
  const { scene } = new MenuDriver(game)
  const { scenePlayerController: players } = scene
  const statue = await game.until('the statue', () => players.chenZhuPlayer)
  const king = scene.sceneInfo.scenePlayerList.chenZhuPlayer!.figureInfo
  const countCopper = () => gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(3)!
  const before = countCopper()
  players.playerClick(statue)
  await game.see(`${king.nick}(Lv.${king.level})`)
  await game.step(30)
  await game.photograph('king')
  await game.press('mobaiBtn')
  await game.see('已膜拜')
  await game.until('the copper for the worship', () => countCopper() === before + WORSHIP_REWARD)
  await game.press('chakanBtn')
  await game.until('the data of the king', () => gameData.lookInfo.playerInfo?.nick === king.nick)
  // The card still says "已膜拜" (worshipped) when it is opened again, and a second worship gives no copper.
  players.playerClick(statue)
  await game.see('已膜拜')
  scene.sceneMessageSender.sendCitykingMobai()
  await game.step(10)
  expect(countCopper()).toBe(before + WORSHIP_REWARD)
  await game.skip(13)
  await game.until('a new day', () => gameData.statInfo.mobaiCount === 0)
})

play('the open card of a dethroned city king still leads to his own equipment', async game => {
  const [king, successor] = game.world.bots.map(({ role }) => role)
  king!.self.combat = describeCityKing(game.world).combat + 1
  const player = await game.enter('云中鹤')
  const { scene } = new MenuDriver(game)
  const statue = await game.until('the statue', () => scene.scenePlayerController.chenZhuPlayer)
  const shown = describeCityKing(game.world)
  scene.scenePlayerController.playerClick(statue)
  await game.see(`${shown.nick}(Lv.${shown.level})`)
  successor!.self.combat = shown.combat + 1
  game.world.strengthChanged.emit(player)
  const { figureInfo } = scene.sceneInfo.scenePlayerList.chenZhuPlayer!
  await game.until('the new king', () => figureInfo.userId === successor!.id)
  await game.press('chakanBtn')
  const seen = await game.until('the data of a player', () => gameData.lookInfo.playerInfo?.nick)
  expect(seen).toBe(shown.nick)
})
