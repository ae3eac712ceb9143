import { expect } from 'vitest'
import { copies } from '../../../sandbox/content/copies'
import { marchOf, STAGES } from '../../../sandbox/server/features/clubs/March'
import { found } from '../../../sandbox/server/features/clubs/membership'
import { HOME_SERVER } from '../../../sandbox/server/gameServers'
import { addMoney } from '../../../sandbox/server/money'
import { rowsOf } from '../../../sandbox/server/rows'
import { BOUNTY, enterCopy, openCopy } from '../../../tests/support/copyDoors'
import type { Game } from '../../../tests/support/Game'
import { Newcomer } from '../../../tests/support/Newcomer'
import { isSlowLine } from '../../../tests/support/phoneLine'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { LevelType } from '../../data/LevelType'
import { CopyTemplateInfo } from '../../data/templates/CopyTemplateList'

const DAY = 86400
const MOST_FALLS = 2
const MOST_STARS = 5

const [EXPEDITION, ...laterExpeditions] = copies.clubExpeditionCopyList

/** The others are fought beside wayfarers, at their hours, or by a club that has won the first expedition. */
const alone = rowsOf(CopyTemplateInfo).filter(
  ({ id }) => copies.listEvents(id).length === 0 && !laterExpeditions.includes(id),
)

/** So many days after the Wednesday on which all plays begin, and how long the server is open by then. */
const days = [
  { day: 'on an odd Thursday', wait: 1, openDay: 3, career: 1 },
  { day: 'on an even Sunday', wait: 4, openDay: 8, career: 2 },
]

/** Nobody has a harder one. */
async function chooseBounty(game: Game) {
  while (gameData.bossItemList.xuanshangList.get(1)?.star !== MOST_STARS) {
    facade.copyMessageSender.sendXuanshangFresh(1)
    await game.step(5)
  }
}

// On a slow line all days are alike.
for (const { day, wait, openDay, career } of isSlowLine ? days.slice(1) : days) {
  for (const { id, name, missions } of alone) {
    play(`who owns nothing yet and fights by himself comes through ${name} (${id}) ${day}`, async game => {
      const { calendar, done, letterCame } = game.world
      const level = id === EXPEDITION ? LevelType.shejiaoLevel : Math.max(1, missions[0]!.needLevel)
      const role = game.world.addRole('青云', HOME_SERVER, '青云', career, level)
      addMoney(role, 'diamonds', 1000)
      // Nobody else is there to fight its bosses, and the last ones wait.
      const march = marchOf(found(role, '独行'))
      while (march.stage < STAGES - 2) march.win()
      calendar.skipTo(game.clock.seconds + wait * DAY)
      calendar.openOn(openDay)
      openCopy(role, id)
      const player = await game.enter('青云')
      if (id === BOUNTY) await chooseBounty(game)
      await enterCopy(game, id)
      let wins = 0
      done.follow((_, deed) => {
        if (deed === 'copy') wins++
      })
      // What a club does is paid by letter.
      letterCame.follow(() => wins++)
      // Nobody comes to the top of a tower on his first day.
      const isOver = () => gameData.copyInfo.currentId <= 0 || wins >= missions.length / 2
      await new Newcomer(game, player, { falls: MOST_FALLS }).playUntil(isOver)
      expect(wins).toBeGreaterThan(0)
    })
  }
}
