import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { addMoney, countMoney, sendMoney } from '../../../../sandbox/server/money'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { Finger } from '../../../../tests/support/Finger'
import { findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { PanelTabType } from '../../../data/PanelTabType'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import type { Node } from '../../../engine/Node'
import { filled } from '../../../net/wire'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import { CommonRanking, RankType } from '../../rank/rankings'
import { RankItemInfo } from '../../rank/rankRecords'

const SPIRIT = CommonStaticType.style_ZhengLing

async function openRaces(game: Game) {
  await game.openTab(PanelTabType.open)
  await game.step(60)
}

play('goals of today’s star race can be claimed when the companion has the stars', async game => {
  const { inventory } = (await game.enter('云中鹤')).role
  // Saturday has the race of the spirit, which has eight stars.
  await game.skip(72)
  await openRaces(game)
  await game.photograph('races')
  const stones = () => inventory.count(items.strengthStone)
  const before = stones()
  const claim = findTextNode(game.scene, '领 取')!
  await game.press(claim)
  new Finger().press(claim)
  await game.until('a stamp', () => !game.texts().includes('领 取'))
  expect(stones() - before).toBe(5)
  await game.photograph('races-claimed')

  await game.pressText('前 往')
  for (const star of [9, 10]) {
    await game.press('upBtn')
    await game.until(`star ${star}`, () => gameData.advanceItemList.getStarByType(SPIRIT) === star)
    await game.step(60)
  }
  await game.until('a red dot', () => facade.playerInfoTester!.openChongBangNum > 0)
  await openRaces(game)
  await game.pressText('领 取')
  await game.until('a stamp', () => !game.texts().includes('领 取'))
  expect(stones() - before).toBe(15)
  await game.until('the end of the red dot', () => facade.playerInfoTester!.openChongBangNum === 0)
})

/** Sends a ranking in which everybody looks like this player. */
function sendRanking(player: ActivePlayer, type: number, ...names: string[]) {
  const ranks = names.map((userName, i) => {
    const { styles, career } = player.role.self
    return filled(RankItemInfo, {
      userName,
      clubName: userName,
      rank: i + 1,
      career,
      fightValue: 900 - i,
      styles,
    })
  })
  player.send(ProtocolCodes.COMMONRANK_INFO, out => filled(CommonRanking, { type, ranks }).writeTo(out))
}

const countNodes = (node: Node): number => node.children.reduce((sum, each) => sum + countNodes(each), 1)
const countPodium = (game: Game) => [1, 2, 3].map(place => countNodes(game.find(`playerLayer${place}`)!))

play('a new ranking replaces the three leaders of a race', async game => {
  const player = await game.enter('云中鹤')
  await openRaces(game)
  await game.pressText('战力争锋')
  await game.see('第一阶段')
  await game.step(5)
  sendRanking(player, RankType.xianWei, '甲', '乙', '丙')
  await game.see('丙')
  await game.step(60)
  await game.photograph('rank-race')
  const before = countPodium(game)
  expect(Math.min(...before)).toBeGreaterThan(1)
  sendRanking(player, RankType.xianWei, '乙', '甲')
  sendRanking(player, RankType.club, '丁')
  await game.step(60)
  expect(countPodium(game)).toEqual(before)
  const names = [1, 2, 3].map(place => game.find<QVLabel>(`playerName${place}`)!.text)
  expect(names).toEqual(['乙', '甲', '丙'])
  // After an hour the client has dropped the rankings.
  await game.skip(1)
  sendRanking(player, RankType.xianWei, '甲')
  await game.step(60)
  expect(countPodium(game)).toEqual(before)
})

play('a server’s first days have races for clubs and for the atlas', async game => {
  const { role } = await game.enter('云中鹤')
  await openRaces(game)
  await game.pressText('家族争霸')
  await game.see(role.self.clubName)
  await game.step(60)
  await game.photograph('club-race')
  await game.pressText('图鉴收藏')
  await game.see('云中鹤')
  await game.step(60)
  await game.photograph('atlas-race')
  expect(game.texts()).not.toContain('虚位以待')
})

play('lucky bags can be bought on their day if the player can pay for them', async game => {
  const player = await game.enter('云中鹤')
  const { role } = player
  await openRaces(game)
  await game.pressText('特惠福袋')
  await game.step(60)
  await game.photograph('lucky-bags')
  const { templateId } = gameData.allTemplates.shopTemplateList.getShopTempListByType(10).at(-1)!
  const held = role.inventory.count(templateId)
  await game.pressText('购 买')
  await game.pressText('确 定')
  await game.see('可购数量：0')
  expect(role.inventory.count(templateId) - held).toBe(5)
  addMoney(role, 'diamonds', -countMoney(role, 'diamonds'))
  sendMoney(player)
  await game.step(5)
  // The client leaves it to the server to check the level that these goods require.
  for (const bag of gameData.allTemplates.shopTemplateList.getShopTempListByType(10)) {
    Object.assign(bag, { needLevel: 999 })
  }
  const openKeypad = async () => {
    await game.press(findTextNode(game.find('itemList')!.children[0]!, '购 买')!)
    return (await game.until('the keypad', () => game.find<QVLabel>('countLabel'))).text
  }
  expect(await openKeypad()).toBe('0')
  await game.pressText('确 定')
  await game.until('the closing of the keypad', () => !game.find('countLabel'))
  expect(game.texts()).not.toContain('钻石不足')
  await openKeypad()
  await game.press('numBtn4')
  await game.pressText('确 定')
  await game.see('钻石不足')
  await game.pressText('首充双倍')
  await game.step(30)
  await game.photograph('double-diamonds')
  await game.skip(13)
  await game.until('a closed window', () => !game.texts().includes('冲榜活动'))
  await openRaces(game)
  await game.see('足迹冲阶')
})

play('the red dot for lucky bags ends when the player has bought all of them', async game => {
  const player = await game.enter('云中鹤')
  addMoney(player.role, 'diamonds', 1000)
  sendMoney(player)
  await openRaces(game)
  // The checks that follow a login must be over, since they update this red dot, too.
  await game.step(300)
  expect(facade.playerInfoTester!.fudaiNum).toBe(1)
  await game.pressText('特惠福袋')
  for (const tile of game.find('itemList')!.children) {
    await game.press(findTextNode(tile, '购 买')!)
    await game.pressText('确 定')
    await game.until('a sold-out bag', () => findTextNode(tile, '可购数量：0'))
  }
  await game.until('the end of the red dot', () => facade.playerInfoTester!.fudaiNum === 0)
})
