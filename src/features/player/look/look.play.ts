import { expect } from 'vitest'
import { advanceProgressOf } from '../../../../sandbox/server/advance'
import { makePledge, pledgesOf } from '../../../../sandbox/server/bonds'
import { clubHistoryOf } from '../../../../sandbox/server/clubs'
import { equipmentOf } from '../../../../sandbox/server/equipment'
import { dailyActivityOf } from '../../../../sandbox/server/features/dailyActivity'
import { sendBond } from '../../../../sandbox/server/proposals'
import type { Role } from '../../../../sandbox/server/Role'
import { starsOf } from '../../../../sandbox/server/stars'
import { wardrobeOf } from '../../../../sandbox/server/wardrobe'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { PanelTabType } from '../../../data/PanelTabType'
import { compareWithSelf } from '../../../ui/tips/playerActions'
import type { QVLabel } from '../../../ui/widgets/QVLabel'
import type { QVListView } from '../../../ui/widgets/QVListView'
import type { QVTileContainer } from '../../../ui/widgets/QVTileContainer'

const { lookFashion, lookCompare, property, rank } = PanelTabType

const findRole = (game: Game, nick: string) =>
  [...game.world.roles.values()].find(({ self }) => self.nick === nick)!
const look = ({ id, self }: Role) => facade.accountMessageSender.sendLook(id, self.serverId)

play('the window of another player shows his equipment, his outfits and a comparison', async game => {
  await game.enter('云中鹤')
  const { role } = game.addGuest('听雪楼主').player
  look(role)
  await game.see('听雪楼主(Lv60)')
  await game.step(60)
  await game.photograph('look')
  const { lookInfo } = gameData
  expect(lookInfo.equipList).toHaveLength(8)
  const gems = equipmentOf(role).gemExp.get(CategoryType.WEAPON)
  expect(lookInfo.stoneInfoList.get(CategoryType.WEAPON)).toEqual(gems)

  await game.openTab(lookFashion)
  await game.step(30)
  await game.photograph('look-fashion')
  const area = game.find('itemView')!.toScene({ x: 300, y: 200 })
  const slide = (by: number) =>
    new Finger()
      .down(area.x, area.y)
      .move([area.x + by, area.y])
      .up(area.x + by, area.y)
  expect(game.texts()).not.toContain('敬请期待')
  slide(-80)
  await game.see('敬请期待')
  slide(80)
  await game.until('the first page', () => !game.texts().includes('敬请期待'))

  await game.openTab(lookCompare)
  await game.pressText('神兵')
  await game.see('武魂')
  await game.photograph('look-compare')
  await game.press('scrollowView', 9)
  await game.see('妖精')
  expect(game.texts()).not.toContain('武魂')
})

play('the comparison with an equally strong player shows no differences', async game => {
  const { role } = await game.enter('云中鹤')
  const twin = game.addGuest('双生', { level: role.self.level }).player.role
  for (const item of twin.inventory.listAll()) twin.inventory.remove(item, item.count)
  for (const piece of role.inventory.listBag(4)) {
    twin.inventory.add([[piece.templateId, 1, piece.qhLevel]])
    twin.inventory.move(twin.inventory.listBag(2)[0]!, 4)
  }
  Object.assign(equipmentOf(twin), equipmentOf(role))
  for (const [id, star] of wardrobeOf(role)) wardrobeOf(twin).set(id, star)
  for (const [type, stars] of starsOf(role)) {
    starsOf(twin).set(type, stars)
    Object.assign(advanceProgressOf(twin, type), advanceProgressOf(role, type))
  }
  twin.titles.clear()
  for (const [id, end] of role.titles) twin.titles.set(id, end)
  twin.self.vipLevel = role.self.vipLevel
  clubHistoryOf(twin).trainings = clubHistoryOf(role).trainings
  dailyActivityOf(twin).level = dailyActivityOf(role).level
  look(twin)
  await game.see('双生(Lv65)')
  await game.openTab(lookCompare)
  const groups = game.find<QVListView>('scrollowView')!.getItems()
  const differences = groups.map(group => (group.getChildByName('num2') as QVLabel).text)
  expect(differences).toEqual(['+0', '+0', '+0', '+0', '+0', '+0'])
  expect((groups[3]!.getChildByName('num1') as QVLabel).text).not.toBe('0')
})

play('after looking at two players in quick succession, only the second one is shown', async game => {
  await game.enter('云中鹤')
  const first = findRole(game, '天外散仙')
  const second = findRole(game, '九天玄音')
  look(first)
  look(second)
  await game.see('九天玄音(Lv70)')
  await game.step(30)
  expect(game.texts().filter(text => text.startsWith('天外散仙('))).toEqual([])
  look(first)
  await game.see('天外散仙(Lv80)')
  expect(game.texts().filter(text => text.startsWith('九天玄音('))).toEqual([])

  // Looking at a player who is offline is refused, and the next look works.
  const { player } = game.addGuest('过客')
  game.world.disconnect(player)
  look(player.role)
  await game.see('不能查看离线玩家')
  look(second)
  await game.see('九天玄音(Lv70)')
})

play(
  'looking at a player closes no panel that was opened meanwhile, and works after a refused comparison',
  async game => {
    const player = await game.enter('云中鹤')
    const { role } = game.addGuest('听雪楼主').player
    const answer = holdAnswers(player)
    look(role)
    await game.openTab(PanelTabType.shop)
    const shop = facade.layerManager.uiPanelContainer!.getCurrentPanel()
    answer()
    await game.step(30)
    expect(facade.layerManager.uiPanelContainer!.getCurrentPanel()).toBe(shop)
    await game.press('closeBtn')

    const nextAnswer = holdAnswers(player)
    look(role)
    await new MenuDriver(game).press('chat')
    await game.press('labelLayer')
    await game.write('半句')
    nextAnswer()
    await game.step(30)
    expect(game.texts()).toContain('半句')
    await game.press('closeBtn')

    const guest = game.addGuest('过客').player
    game.world.disconnect(guest)
    compareWithSelf({ userId: guest.role.id, serverId: guest.role.self.serverId, level: 1, vipLevel: 0 })
    await game.see('不能查看离线玩家')
    look(role)
    await game.see('听雪楼主(Lv60)')
    compareWithSelf({ userId: role.id, serverId: role.self.serverId, level: 60, vipLevel: 0 })
    await game.until('the comparison', () => game.find('scrollowView'))
  },
)

play('closing the window of a player from a ranking returns to that ranking', async game => {
  await game.enter('云中鹤')
  await game.openTab(rank, 5)
  await game.see('坐骑名称')
  await game.step(30)
  const best = game.find<QVTileContainer>('scrollView__1')!.getItemByIndex(2)!
  await game.press(best.getChildByName('iconImg')!)
  await game.until('the other', () => game.find('roleLayer'))
  await game.press('closeBtn')
  await game.see('坐骑名称')
  expect(gameData.lookInfo.panelType).toBe(0)
  await game.press('closeBtn')
  await game.until('the map', () => !game.find('roleLayer') && !game.texts().includes('坐骑名称'))
})

play('spouse, sworn brothers and club are shown for the local player and for others', async game => {
  const { role } = await game.enter('云中鹤')
  const [bride, second, third] = ['霞', '甲', '乙'].map(nick => game.addGuest(nick, { level: 65 }).role)
  const marriage = makePledge(1, 0, [role, bride!])
  const oath = makePledge(1, 0, [role, second!, third!])
  for (const member of marriage.members) pledgesOf(member).marriage = marriage
  for (const member of oath.members) pledgesOf(member).oath = oath
  sendBond(marriage.members, 'marriage')
  sendBond(oath.members, 'oath')
  await game.until('all three', () => gameData.marryOathInfo.oathBrotherList.size === 3)
  const read = () => ['marryLabel', 'jieyiLabel', 'clubLabel'].map(name => game.find<QVLabel>(name)!.text)
  await game.openTab(property)
  expect(read()).toEqual(['霞', '甲、乙', role.self.clubName])
  // After a divorce the open panel is updated.
  for (const member of marriage.members) pledgesOf(member).marriage = makePledge()
  sendBond(marriage.members, 'marriage')
  await game.until('nobody beside him', () => read()[0] === '无')
  look(second!)
  await game.see('甲(Lv65)')
  expect(read()).toEqual(['无', '云中鹤、乙', '无'])
})
