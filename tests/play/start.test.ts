import { afterEach, beforeEach, expect, test } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { Game } from '../support/Game'

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

test('a new player enters the world in which others are, and keeps its time', async () => {
  const bot = await game.addBot('旁人')
  const { accountInfo, serverTime } = gameData
  const connected = () => facade.accountMessageSender.sendLogin()
  const ended = () => {}
  accountInfo.userName = '青云'
  accountInfo.serverId = 301
  facade.messageManager.setCallbacks(connected, ended, ended, {})
  facade.messageManager.connect('localhost', 8640)
  await game.until('the first login', () => game.world.players.size === 2)
  await game.step(5)
  facade.accountMessageSender.sendAccountRoleCreate(301, '青云子', 2)
  const player = await game.until('the own player', () => gameData.selfPlayerInfo)
  expect([player.nick, player.career, player.serverId]).toEqual(['青云子', 2, 301])
  expect(game.world.playing().map(({ role }) => role?.id)).toEqual([bot.roleId, player.userId])

  await game.step(60)
  expect(serverTime.getSystemTimeSec()).toBe(game.clock.seconds)
  expect((await bot.receive(ProtocolCodes.SYS_DATE)).readInt()).toBeLessThan(game.clock.seconds)
})
