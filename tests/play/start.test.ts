import { afterEach, beforeEach, expect, test } from 'vitest'
import { gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { Game } from '../support/Game'

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

test('a new player enters the world in which others are, and keeps its time', async () => {
  const bot = await game.addBot('旁人')
  const { role } = await game.enter()
  const { userId, nick, career, serverId } = await game.until('the own player', () => gameData.selfPlayerInfo)
  expect([userId, nick, career, serverId]).toEqual([role!.id, role!.self.nick, role!.self.career, 301])
  expect(game.world.playing().map(player => player.role?.id)).toEqual([bot.roleId, userId])

  await game.step(60)
  // The server tells whole seconds.
  expect(game.clock.seconds - gameData.serverTime.getSystemTimeSec()).toBeLessThanOrEqual(1)
  expect((await bot.receive(ProtocolCodes.SYS_DATE)).readInt()).toBeLessThan(game.clock.seconds)
})
