import type { Game } from './Game'

/** The server closes the player's connection, and he logs in again with the same role. */
export async function reconnectPlayer(game: Game) {
  game.world.activePlayers()[0]!.close()
  await game.see('服务器连接断开，请重新连接')
  await game.press('btn1__1')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.until('the map', () => game.world.activePlayers()[0]?.hero.zone)
  await game.arrive()
}
