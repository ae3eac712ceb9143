import { expect } from 'vitest'
import { befriend } from '../../../../sandbox/server/friends'
import { addMoney, countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { PanelTabType } from '../../../data/PanelTabType'
import { engine } from '../../../engine/engine'
import { marryRequest, marryResultReply } from '../bondMessages'
import { chatReply, chatRequest } from '../chatMessages'

const { world, privat } = ChannelType

/** Replaces the device's microphone and voice service. The test decides when an upload succeeds. */
class Phone {
  isListening = false
  music = -1
  readonly files = new Set<string>()
  readonly uploads: ((isDone: boolean) => void)[] = []

  constructor() {
    const { sdk, soundManager } = facade
    sdk.startVoice = name => {
      this.files.add(name)
      this.isListening = true
    }
    sdk.stopVoice = () => {
      this.isListening = false
      return 'true'
    }
    sdk.delVoice = name => Number(this.files.delete(name))
    sdk.uploadVoice = (_name, callback) => this.uploads.push(isDone => callback?.(isDone, ''))
    soundManager.setMusicVolume = volume => (this.music = volume)
  }
}

/** Presses the voice button and holds it. */
async function hold(game: Game, phone: Phone) {
  const button = await game.until('the voice button', () => game.find('vioceBtn'))
  await game.step(30)
  const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
  const finger = new Finger().down(x, y)
  await game.step(5)
  expect([phone.isListening, phone.music, game.texts().includes('手指上滑，取消发送')]).toEqual([
    true,
    0,
    true,
  ])
  return { finger, x, y }
}

type Hold = Awaited<ReturnType<typeof hold>>

const ends: readonly [what: string, end: (game: Game, hold: Hold) => unknown][] = [
  [
    'he slides away',
    async (game, { finger, x, y }) => {
      finger.move([x, y + 200])
      await game.see('松开手指，取消发送')
      finger.up(x, y + 200)
    },
  ],
  ['he turns to another channel', game => game.press('channelBtn3')],
  ['he closes the chat', game => game.press('closeBtn')],
  ['the page goes to the background', () => engine.touches.cancelAll()],
  ['ten seconds are over', game => game.step(660)],
  ['the connection breaks', game => game.world.activePlayers()[0]!.close()],
]

play('however a recording ends, the microphone is released and the music returns', async game => {
  await game.enter('云中鹤')
  const phone = new Phone()
  for (const [what, end] of ends) {
    if (!gameData.chatPanelFlag) await new MenuDriver(game).press('chat')
    const held = await hold(game, phone)
    if (what === 'he slides away') await game.photograph('chat-voice')
    await end(game, held)
    await game.step(5)
    expect([what, phone.isListening, phone.music]).toEqual([what, false, facade.soundManager.DEFAULT])
    held.finger.up(held.x, held.y)
    // Only the recording that has reached ten seconds is sent. After it the player has to wait before the next one.
    expect([what, phone.uploads.length]).toEqual([what, Number(what === 'ten seconds are over')])
    if (phone.uploads.splice(0).length > 0) await game.step(660)
  }
})

play('opening another chat or closing the window discards the recording', async game => {
  await game.enter('云中鹤')
  const phone = new Phone()
  await game.openTab(PanelTabType.sheJiao_friend)
  await game.step(30)
  for (const turn of [() => game.press('itemListView__1', 1), () => game.press('closeBtn')]) {
    const { finger, x, y } = await hold(game, phone)
    await turn()
    finger.up(x, y)
    await game.step(5)
    expect([phone.isListening, phone.music, phone.uploads]).toEqual([false, facade.soundManager.DEFAULT, []])
  }
})

play('after a logout the next role inherits no chat, friends, mails or voice messages', async game => {
  const player = await game.enter('云中鹤')
  const phone = new Phone()
  const guest = game.addGuest('霞', { level: 65, career: 2 })
  befriend(player.role, guest.role)
  addMoney(guest.role, 'diamonds', 2000)
  const diamonds = countMoney(player.role, 'diamonds')
  for (const channel of [world, privat]) {
    guest.post(chatRequest, { channel, unused: 0, nick: '', userId: player.role.id, text: '你好' })
  }
  await new MenuDriver(game).press('chat')
  const { finger, x, y } = await hold(game, phone)
  await game.step(90)
  finger.up(x, y)
  await game.step(5)
  expect([phone.uploads.length, phone.files.size]).toEqual([1, 1])
  await game.openTab(PanelTabType.sheJiao_xianYuan)
  guest.post(marryRequest, { userId: player.role.id, ringType: 2, isAA: false })
  await game.see('我愿意')

  facade.sdk.logout()
  await game.until('the logout', () => game.world.players.size === 1)
  expect(phone.files.size).toBe(0)
  phone.uploads[0]!(true)
  const { role } = await game.enter('白云')
  await game.step(60)
  expect(game.texts()).not.toContain('我愿意')
  const { chatInfo, friendList, mailItemList, marryOathInfo } = gameData
  expect([
    texts(chatInfo.getChatItemList(world)),
    chatInfo.getTotalUnreadCount(),
    friendList.list,
    mailItemList.mailList,
    marryOathInfo.marryType,
  ]).toEqual([[], 0, [], [], 0])
  expect(
    guest.hear(chatReply).filter(({ userId }) => userId === role.id || userId === player.role.id),
  ).toEqual([])
  expect(guest.hear(marryResultReply).map(({ result }) => result)).toEqual([0, 2])
  expect([player, guest].map(each => countMoney(each.role, 'diamonds'))).toEqual([diamonds, 2000])
})

const texts = (lines: readonly { message: string }[] = []) => lines.map(({ message }) => message)
