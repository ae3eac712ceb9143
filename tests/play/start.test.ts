import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { facade, gameData } from '../../src/core/roots'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { countLiveObjects } from '../support/countLiveObjects'
import { Game } from '../support/Game'

/** In milliseconds. */
const TEN_MINUTES = 600_000

let game: Game

beforeEach(async () => {
  game = await Game.start()
})

afterEach(() => game.close())

test('a new player enters the same world as other players, and his clock follows the server', async () => {
  const guest = game.addGuest('旁人')
  const { role } = await game.enter()
  const { userId, nick, career, serverId } = await game.until('the player', () => gameData.selfPlayerInfo)
  expect([userId, nick, career, serverId]).toEqual([role!.id, role!.self.nick, role!.self.career, 301])
  expect(game.world.activePlayers().map(player => player.role?.id)).toEqual([guest.role.id, userId])

  await game.step(60)
  // The server sends whole seconds.
  expect(game.clock.seconds - gameData.serverTime.getSystemTimeSec()).toBeLessThanOrEqual(1)
  expect(guest.hear(ProtocolCodes.SYS_DATE)[0]!.readInt()).toBeLessThan(game.clock.seconds)
})

test('the game goes on after a pause of ten minutes, and restarts after a longer one', async () => {
  await game.enter()
  const restart = vi.spyOn(game.scene, 'restart')
  const pauseFor = async (time: number) => {
    game.scene.jsc.pause()
    game.clock.advanceTo(game.clock.now + time)
    game.scene.jsc.resume()
    await game.step(60)
  }
  await pauseFor(TEN_MINUTES)
  expect(restart).not.toHaveBeenCalled()
  expect(game.world.activePlayers()).toHaveLength(1)
  expect(game.clock.seconds - gameData.serverTime.getSystemTimeSec()).toBeLessThanOrEqual(1)
  await pauseFor(TEN_MINUTES + 1)
  expect(restart).toHaveBeenCalledOnce()
})

test('repeated disconnects, logins and logouts leak nothing', async () => {
  await game.enter()
  /** What was alive after each round, as a text. */
  const rounds: string[] = []
  // The name labels and effects of passing players are kept for later ones, so the first rounds may still differ.
  const isSettled = () => rounds.length >= 4 && new Set(rounds.slice(-4)).size === 1
  while (!isSettled() && rounds.length < 12) {
    for (const player of game.world.players) player.close()
    await game.see('服务器连接断开')
    await game.press('btn1__1')
    await enterAgain()
    facade.sdk.logout()
    await game.until('the login', () => game.find('accountField'))
    await game.step(120)
    expect(game.world.players.size).toBe(0)
    // Pictures are freed after some time, whatever happens in a round.
    rounds.push(JSON.stringify({ ...countLiveObjects(), pictures: 'later' }))
    await game.press('enterBtn')
    await enterAgain()
  }
  expect(isSettled(), `the counts still change after each round:\n${rounds.join('\n')}`).toBe(true)
})

async function enterAgain() {
  await game.until('the roles', () => game.find('itemLayer'))
  await game.press('enterBtn')
  await game.until('the world', () => game.world.activePlayers()[0]?.hero?.zone)
  await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
  expect(game.world.players.size).toBe(1)
}
