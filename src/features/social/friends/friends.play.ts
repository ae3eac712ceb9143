import { expect, vi } from 'vitest'
import { befriend, friendsOf, unfriend } from '../../../../sandbox/server/friends'
import type { Guest } from '../../../../sandbox/server/Guest'
import { findCell } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { readScreen } from '../../../../tests/support/readScreen'
import { reconnectPlayer } from '../../../../tests/support/reconnectPlayer'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { chatReply, chatRequest } from '../chatMessages'
import { addFriendRequest, friendsReply } from '../friendMessages'

const { sheJiao_friend } = PanelTabType

const whisper = (guest: Guest, userId: number, text: string) =>
  guest.post(chatRequest, { channel: ChannelType.privat, unused: 0, nick: '', userId, text })
const heard = (guest: Guest) => guest.hear(chatReply).map(({ message }) => message)

async function write(game: Game, text: string) {
  await game.press('labelLayer')
  await game.write(text)
  await game.press('sendBtn')
}

play('the player reads an unread message of a friend and answers it', async game => {
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(player.role, guest.role)
  whisper(guest, player.role.id, '在吗？')
  await game.until('an unread message', () => gameData.chatInfo.getAUnreadPlayerId() === guest.role.id)
  await new MenuDriver(game).press('privateChat')
  await game.see('在吗？')
  expect(gameData.chatInfo.getTotalUnreadCount()).toBe(0)
  await write(game, '在的#aa')
  await game.see('在的')
  await game.step(5)
  expect(heard(guest)).toEqual(['在的#aa'])
  await game.step(30)
  await game.photograph('friends')
  await game.press('faceBtn')
  await game.step(10)
  await game.photograph('friends-faces')
})

play('private messages sent while the connection is lost are shown once', async game => {
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(player.role, guest.role)
  const say = (text: string) => whisper(guest, player.role.id, text)
  const words = () => gameData.chatInfo.getPrivatChatList(guest.role.id)?.map(({ message }) => message)
  say('你好')
  await game.until('an unread message', () => gameData.chatInfo.getTotalUnreadCount() === 1)
  await game.step(5)
  holdAnswers(player)
  say('在吗？')
  say('人呢？')
  // A request that the client sends before the two messages have arrived must not count as their confirmation.
  facade.accountMessageSender.sendChatFilt()
  await game.step(5)
  await reconnectPlayer(game)
  await game.until('all three messages', () => gameData.chatInfo.getTotalUnreadCount() === 3)
  expect(words()).toEqual(['你好', '在吗？', '人呢？'])

  await game.step(60)
  await new MenuDriver(game).press('privateChat')
  await game.until('the messages to be read', () => gameData.chatInfo.getTotalUnreadCount() === 0)
  facade.sdk.logout()
  await game.until('the logout', () => !game.world.findPlayer(player.role.id))
  await game.enter('云中鹤')
  await game.step(60)
  expect(words()).toBeUndefined()
})

play('a message whose confirmation was lost is shown once after the reconnect', async game => {
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(player.role, guest.role)
  const silence = vi.spyOn(facade.accountMessageSender, 'confirmWhispers').mockReturnValue()
  whisper(guest, player.role.id, '你好')
  await game.until('an unread message', () => gameData.chatInfo.getTotalUnreadCount() === 1)
  silence.mockRestore()
  await reconnectPlayer(game)
  await game.step(60)
  expect(gameData.chatInfo.getTotalUnreadCount()).toBe(1)
})

play('a private message that arrives before the friend list counts as unread', async game => {
  const role = game.world.addRole('青云', 301, '青云', 1, 60)
  const guest = game.addGuest('甲', { level: 60 })
  befriend(role, guest.role)
  whisper(guest, role.id, '明天见')
  game.world.playerEntered.listen(player => player.role === role && whisper(guest, role.id, '你来啦'))
  await game.enter('青云')
  await game.until('both messages', () => gameData.chatInfo.getTotalUnreadCount() === 2)
  const words = gameData.chatInfo.getPrivatChatList(guest.role.id)!.map(({ message }) => message)
  expect(words).toEqual(['明天见', '你来啦'])
})

play('when friends are removed, typed text never goes to the wrong friend', async game => {
  game.world.addRole('青云', 301, '青云', 1, 60)
  const player = await game.enter()
  const guests = ['甲', '乙', '丙', '丁'].map(nick => game.addGuest(nick, { level: 60 }))
  const [one, two, three, four] = guests as [Guest, Guest, Guest, Guest]
  for (const { role } of guests) befriend(player.role, role)
  await game.until('four friends', () => gameData.friendList.list.length === 4)
  await game.openTab(sheJiao_friend)
  facade.dispatcher.tell(EventNames.common_friendSelectItem, two.role.id)
  await game.step(20)

  unfriend(player.role, one.role)
  await game.step(5)
  await write(game, '给乙')
  await game.step(5)
  expect(guests.map(heard)).toEqual([[], ['给乙'], [], []])

  // Two friends are removed in one message, among them the one whose chat is open.
  await game.press('labelLayer')
  await game.write('只给乙看')
  for (const { role } of [two, three]) friendsOf(player.role).delete(role)
  const gone = [two, three].map(({ role }) => ({ userId: role.id, friend: null }))
  player.post(friendsReply, { friends: gone })
  await game.step(5)
  expect(game.texts()).not.toContain('只给乙看')
  await write(game, '给丁')
  await game.step(5)
  expect(guests.map(heard)).toEqual([[], [], [], ['给丁']])

  unfriend(player.role, four.role)
  await game.see('暂无好友')
  expect(gameData.chatInfo.getTotalUnreadCount()).toBe(0)
  await game.photograph('friends-none')
})

play('one press sends friend requests to all recommended players, once a day', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(sheJiao_friend)
  await game.step(10)
  await game.pressText('推荐好友')
  await game.see('一键添加')
  await game.step(60)
  await game.photograph('friends-recommended')
  const before = friendsOf(player.role).size
  await game.press('addBtn')
  await game.until('new friends', () => friendsOf(player.role).size > before + 2)
  await game.until('the end of today’s recommendations', () => gameData.friendList.tuiJianCount === 0)
  await game.until('the chat', () => !game.find('addBtn'))
  await game.step(5)
  // The new friend is a bot and writes back.
  const friend = [...friendsOf(player.role)].at(-1)!
  facade.dispatcher.tell(EventNames.common_friendSelectItem, friend.id)
  await game.step(20)
  await write(game, '你好')
  const lines = () => gameData.chatInfo.getPrivatChatList(friend.id) ?? []
  const reply = await game.until('the bot’s answer', () =>
    lines().find(({ playerInfo }) => playerInfo.userId === friend.id),
  )
  await game.see(reply.message.replace('#aa', '').trim())
  await game.skip(12)
  await game.until('recommendations on the next day', () => gameData.friendList.tuiJianCount === 1)
})

play('a closed list of recommended players stays closed when its count is sent again', async game => {
  const player = await game.enter('云中鹤')
  for (const friend of [...friendsOf(player.role)]) unfriend(player.role, friend)
  await game.step(5)
  await game.openTab(sheJiao_friend)
  await game.see('一键添加')
  await game.pressText('推荐好友')
  await game.pressText('家族')
  await game.press('coppeyBtn__1')
  await game.step(30)
  await game.pressText('好友')
  await game.see('暂无好友')
  await game.step(5)
  expect(game.texts()).not.toContain('一键添加')
})

play('after accepting three friend requests, the player refuses nine others with one press', async game => {
  const player = await game.enter()
  const guests = Array.from({ length: 12 }, (_, i) => game.addGuest(`友${i + 1}`, { level: 45 }))
  const { serverId, nick } = player.role.self
  for (const guest of guests) guest.post(addFriendRequest, { serverId, flag: 0, nick })
  await game.until('twelve requests', () => gameData.friendList.responseList.length === 12)
  await new MenuDriver(game).press('friendResponse')
  await game.step(60)
  await game.photograph('friends-asking')
  const names = () => {
    const rows = game.find('itemListView')
    return rows
      ? readScreen(rows)
          .map(({ text }) => text)
          .filter(text => text.startsWith('友'))
      : []
  }
  for (let left = 11; left > 8; left--) {
    const [first] = findCell(game.find('itemListView'), 0)!.children.filter(({ name }) => name === 'btn1')
    await game.press(first!)
    await game.until('another friend', () => gameData.friendList.list.length === 12 - left)
  }
  expect(friendsOf(player.role).size).toBe(3)
  expect(names()).toContain('友4')
  await game.pressText('全部拒绝')
  await game.until('an empty list', () => names().length === 0)
  expect([gameData.friendList.responseList, friendsOf(player.role).size]).toEqual([[], 3])
})

play(
  'a friend request disappears when both players are friends, and does not return with a new level',
  async game => {
    const { role } = await game.enter()
    const guests = ['甲', '乙', '丙'].map(nick => game.addGuest(nick, { level: 45 }))
    const [one, two, three] = guests as [Guest, Guest, Guest]
    const { serverId, nick } = role.self
    const countWaiting = () => gameData.friendList.responseList.length
    for (const guest of [one, two]) guest.post(addFriendRequest, { serverId, flag: 0, nick })
    await game.until('two requests', () => countWaiting() === 2)
    await new MenuDriver(game).press('friendResponse')
    await game.see('邀请你添加好友')
    befriend(role, one.role)
    await game.until('one request less', () => countWaiting() === 1)
    expect(game.texts()).toContain('乙')
    befriend(role, two.role)
    await game.until('the panel to close', () => countWaiting() === 0 && !game.find('itemListView'))

    three.post(addFriendRequest, { serverId, flag: 0, nick })
    await game.until('another request', () => countWaiting() === 1)
    gameData.friendList.clearResponseList()
    const change = (news: { level: number } | { nick: string }) => {
      Object.assign(three.role.self, news)
      game.world.nameOrLevelChanged.emit(three.role)
      return game.step(5)
    }
    await change({ level: 46 })
    expect(countWaiting()).toBe(0)
    await change({ nick: '丁' })
    expect(countWaiting()).toBe(1)
  },
)
