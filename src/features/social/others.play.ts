import { expect } from 'vitest'
import { items } from '../../../sandbox/content/ids'
import { clubOf } from '../../../sandbox/server/clubs'
import { enrol } from '../../../sandbox/server/features/clubs/membership'
import { gardenOf } from '../../../sandbox/server/features/home/Garden'
import { befriend, unfriend } from '../../../sandbox/server/friends'
import type { Guest } from '../../../sandbox/server/Guest'
import { gainExperience } from '../../../sandbox/server/growth'
import { sendMail } from '../../../sandbox/server/mails'
import { addMoney } from '../../../sandbox/server/money'
import { experienceOf } from '../../../sandbox/server/rows'
import { MenuDriver } from '../../../tests/support/MenuDriver'
import { play } from '../../../tests/support/play'
import { reconnectPlayer } from '../../../tests/support/reconnectPlayer'
import { Traveller } from '../../../tests/support/Traveller'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { GardenAction, gardenRequest } from '../home/homeMessages'
import { renameRequest } from '../player/SelfDataMessageSender'
import { marryAnswer, marryProposalReply } from './bondMessages'
import { chatRequest } from './chatMessages'
import { addFriendRequest } from './friendMessages'

const { sheJiao_friend, sheJiao_club, sheJiao_xianYuan } = PanelTabType
const MEMBERS = 2

function rename(guest: Guest, nick: string) {
  addMoney(guest.role, 'diamonds', 500)
  guest.post(renameRequest, { nick })
}

play('a new name, a new level and a deleted role show in all lists at once', async game => {
  const player = await game.enter('云中鹤')
  const bride = game.addGuest('霞', { level: 64, career: 2 })
  const child = game.addGuest('童', { level: 20 })
  for (const { role } of [bride, child]) {
    enrol(role, clubOf(player.role)!)
    befriend(player.role, role)
  }
  const line = { channel: ChannelType.privat, unused: 0, nick: '', userId: player.role.id, text: '在吗' }
  bride.post(chatRequest, line)
  const stranger = game.addGuest('路人', { level: 30 })
  stranger.post(chatRequest, { ...line, channel: ChannelType.world, text: '有人吗' })
  await game.until('two friends', () => gameData.friendList.getFriend(child.role.id))
  const friends = gameData.friendList.list.length

  rename(bride, '晚霞')
  rename(stranger, '过客')
  gainExperience(bride.player, experienceOf(65) - bride.role.self.exp)
  child.leave()
  game.world.deleteRole(child.role)
  const expectNames = (names: readonly string[]) =>
    expect(['晚霞', '霞', '童'].map(name => names.includes(name))).toEqual([true, false, false])
  const talk = gameData.chatInfo.getChatItemList(ChannelType.world)!
  await game.until('a stranger’s new name', () => talk.some(({ playerInfo }) => playerInfo.nick === '过客'))
  await game.openTab(sheJiao_friend)
  await game.see('在吗')
  await game.step(60)
  await game.photograph('others-friends')
  expectNames(game.texts())
  expect(gameData.friendList.list).toHaveLength(friends - 1)
  await game.openTab(sheJiao_club, MEMBERS)
  await game.see('在线')
  expectNames(gameData.clubInfo.members.map(({ name }) => name))
  const { scenePlayerList } = new Traveller(game).scene.sceneInfo
  expect(scenePlayerList.getPlayer(bride.role.id)?.figureInfo.nick).toBe('晚霞')

  await game.openTab(sheJiao_xianYuan)
  await game.pressText('我要结缘')
  await game.press('friendListBtn')
  await game.pressText('晚霞')
  await game.press('personalPayBtn')
  await game.pressText('确定')
  await game.until('the proposal', () => bride.hear(marryProposalReply).length > 0)
  bride.post(marryAnswer, { isAccept: true, ringType: 1, userId: player.role.id, price: 0 })
  await game.see('解除仙缘')
  rename(bride, '朝霞')
  await game.see('朝霞')
})

play('friend requests and private messages survive a reconnect, but only for their role', async game => {
  const player = await game.enter('云中鹤')
  const [friend, suitor, child] = ['霞', '甲', '童'].map(nick => game.addGuest(nick, { level: 45 })) as [
    Guest,
    Guest,
    Guest,
  ]
  befriend(player.role, friend.role)
  const line = { channel: ChannelType.privat, unused: 0, nick: '', userId: player.role.id, text: '在吗' }
  friend.post(chatRequest, line)
  for (const guest of [suitor, child])
    guest.post(addFriendRequest, { serverId: 301, flag: 0, nick: '云中鹤' })
  const waiting = () => [gameData.chatInfo.getTotalUnreadCount(), gameData.friendList.responseList.length]
  await game.until('one message and two friend requests', () => waiting().join() === '1,2')
  rename(suitor, '新甲')
  await game.step(5)
  expect(gameData.friendList.responseList.map(([, nick]) => nick)).toEqual(['新甲', '童'])

  child.leave()
  game.world.deleteRole(child.role)
  await reconnectPlayer(game)
  await game.until('one message and one friend request', () => waiting().join() === '1,1')
  facade.sdk.logout()
  await game.until('the logout', () => !game.world.findPlayer(player.role.id))
  await game.enter('听雪楼主')
  await game.step(60)
  expect(waiting()).toEqual([0, 0])
  facade.sdk.logout()
  await game.until('the logout', () => game.world.activePlayers().length === 2)
  await game.enter('云中鹤')
  await new MenuDriver(game).press('privateChat')
  await game.see('在吗')
  expect(waiting()).toEqual([0, 1])
  await game.press('closeBtn')
  await new MenuDriver(game).press('friendResponse')
  await game.see('新甲')
})

play('after a year of daily mails and garden visits all windows can be opened', async game => {
  const { world } = game
  const role = world.addRole('青云', 301, '青云', 1, 60)
  const thief = game.addGuest('青云')
  for (let day = 0; day < 365; day++) {
    world.calendar.skipTo(world.clock.seconds + 86_400)
    // The mails have attachments, because others are deleted after a month.
    const gifts = [[items.copper, 1]]
    sendMail(role, { title: `第${day + 1}天`, text: '道友今日可好？'.repeat(8), gifts })
    const host = world.addRole('邻', 301, `邻${day}`, 1, 60)
    befriend(role, host)
    const garden = gardenOf(host)
    garden.sow(101)
    garden.seedTime -= garden.secondsToRipe
    thief.post(gardenRequest, { operation: GardenAction.stealFromFriend, argument: host.id })
    expect(garden.theftsFromCrop).toBe(1)
    unfriend(role, host)
  }
  thief.leave()
  await game.enter('青云')
  await game.until('all mails', () => gameData.mailItemList.mailList.length >= 365)
  new Traveller(game).scene.scenePanelController.showMailPanel()
  await game.see('第365天')
  await game.photograph('others-mail')
  await game.press('closeBtn')
  facade.moduleManager.openModule(ModuleIds.home)
  await game.see('青云')
  await game.photograph('others-garden')
  expect(gameData.homeInfo.homeExp).toBe(730)
})
