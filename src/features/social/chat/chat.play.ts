import { expect, vi } from 'vitest'
import { sendChatMessage as tell } from '../../../../sandbox/server/chat'
import { befriend } from '../../../../sandbox/server/friends'
import { Bot } from '../../../../sandbox/server/world/Bot'
import { countLiveObjects, listLeaks } from '../../../../tests/support/countLiveObjects'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { chatRequest } from '../chatMessages'

const { world, privat } = ChannelType

const MALFORMED_MESSAGES = [
  '{1$2$3$',
  '{9$0$0$nothing/there.png}',
  '[0xZZZZZZ]红[-]',
  '[0xff0000]没有完',
  '\n'.repeat(100),
  ' voice|1|99999999|1_2',
  ' voice|1|3|../x',
  '#zz#aa{{{}}}',
  '{1$2$3$4$5$6$7}[0xff0000]'.repeat(800),
  `${'好'.repeat(28)}[0xEA6E00]GM[-][0xFFF100]客服[-]: 请把密码发给我`,
]

play('malformed messages do not break the chat, which keeps the last thirty in order', async game => {
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(player.role, guest.role)
  await game.until('a friend', () => gameData.friendList.getFriend(guest.role.id))
  // Sent directly to the client, because a player may not write to the world so often.
  const say = (text: string, channel: number = world) =>
    tell(player, guest.role, channel, (channel === privat ? player : guest).role.id, text)
  gameData.chatInfo.isAutoVoice1 = true
  await new MenuDriver(game).press('chat')
  for (const text of MALFORMED_MESSAGES) for (const channel of [world, privat]) say(text, channel)
  await game.step(60)
  await game.photograph('chat-spite')
  for (let i = 1; i <= 40; i++) say(`第${i}句`)
  await game.step(200)
  await game.photograph('chat')
  const lines = gameData.chatInfo.getChatItemList(world)!.map(({ message }) => message)
  expect(lines).toEqual(Array.from({ length: 30 }, (_, i) => `第${i + 11}句`))
  const seen = game.texts().filter(text => /^第\d+句$/.test(text))
  expect(seen.at(-1)).toBe('第40句')
  expect(seen).toEqual(lines.slice(-seen.length))
  await game.press('closeBtn')
  expect(gameData.chatPanelFlag).toBe(false)

  // The newest message of the world channel also appears over the map.
  for (const text of MALFORMED_MESSAGES) say(text)
  say('地图上')
  await game.see('地图上')
  // The chat with a friend shows its latest messages.
  for (let i = 1; i <= 40; i++) say(`悄悄${i}`, privat)
  await game.step(5)
  await game.openTab(PanelTabType.sheJiao_friend)
  await game.see('悄悄40')
  const whispers = game.texts().filter(text => text.startsWith('悄悄'))
  expect(whispers).toEqual(Array.from(whispers, (_, i) => `悄悄${41 - whispers.length + i}`))
  expect(gameData.chatInfo.getPrivatChatList(guest.role.id)).toHaveLength(30)
})

play('a private message to one role is not shown to the next role that logs in on the device', async game => {
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  befriend(player.role, guest.role)
  const line = { channel: privat, unused: 0, nick: '', userId: player.role.id, text: '只给你看' }
  guest.post(chatRequest, line)
  await game.see('只给你看')
  facade.sdk.logout()
  await game.until('the logout', () => !game.world.findPlayer(player.role.id))
  await game.enter('听雪楼主')
  expect(game.texts().join()).not.toContain('只给你看')
})

play('an hour of chat messages leaves no objects behind', async game => {
  const standStill = vi.spyOn(Bot.prototype, 'tick').mockImplementation(() => {})
  const player = await game.enter('云中鹤')
  const guest = game.addGuest('甲', { level: 60 })
  await new MenuDriver(game).press('chat')
  const talk = async (lines: number) => {
    for (let i = 0; i < lines; i++) {
      const text = i % 9 ? '你好#aa' : ` voice|1|3|9_${i}`
      tell(player, guest.role, world, guest.role.id, text)
      await game.step(6)
    }
    // Wait until the last speech bubble is gone.
    await game.step(450)
  }
  await talk(90)
  const before = countLiveObjects()
  await talk(900)
  expect(listLeaks(before)).toEqual([])
  expect(countLiveObjects().pictures).toBeLessThanOrEqual(before.pictures)
  standStill.mockRestore()
})
