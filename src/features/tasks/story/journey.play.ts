import { storyRows } from '../../../../sandbox/content/templates/tasks/story'
import { HOME_SERVER } from '../../../../sandbox/server/gameServers'
import { tasksOf } from '../../../../sandbox/server/TaskBook'
import { Newcomer } from '../../../../tests/support/Newcomer'
import { play } from '../../../../tests/support/play'

const LAST = storyRows.at(-1)!

for (const [who, career] of [
  ['a swordsman', 1],
  ['a maiden', 2],
] as const) {
  play(
    `${who} can finish the whole story by touching what the game offers`,
    async game => {
      game.world.addRole('青云', HOME_SERVER, '初来乍到', career, 1)
      const player = await game.enter()
      const { lastFinished } = tasksOf(player.role)
      await new Newcomer(game, player).playUntil(() => lastFinished.get(LAST.groupId)?.row === LAST)
    },
    { hasWelcome: true },
  )
}
