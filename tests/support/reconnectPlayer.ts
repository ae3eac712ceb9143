import type { ActivePlayer } from '../../sandbox/server/Player'
import type { Game } from './Game'

/** The server closes the connection of this game's player, and he logs in again with the same role. */
export async function reconnectPlayer(game: Game, player: ActivePlayer = game.world.activePlayers()[0]!) {
  player.close()
  await game.see('服务器连接断开，请重新连接')
  await game.press('btn1__1')
  await game.see('选择角色')
  await game.press('enterBtn')
  await game.until('the map', () => game.world.findPlayer(player.role.id)?.hero.zone)
  await game.arrive()
}
