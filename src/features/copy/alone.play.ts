import { expect } from 'vitest'
import { copies } from '../../../sandbox/content/copies'
import { expeditionProgressOf, STAGE_COUNT } from '../../../sandbox/server/features/clubs/ExpeditionProgress'
import { foundClub } from '../../../sandbox/server/features/clubs/membership'
import { HOME_SERVER } from '../../../sandbox/server/gameServers'
import { addMoney } from '../../../sandbox/server/money'
import { rowsOf } from '../../../sandbox/server/rows'
import { isSlowConnection } from '../../../tests/support/connectionDelay'
import { BOUNTY, enterCopy, meetEntryConditions } from '../../../tests/support/copyAccess'
import type { Game } from '../../../tests/support/Game'
import { Newcomer } from '../../../tests/support/Newcomer'
import { play } from '../../../tests/support/play'
import { facade, gameData } from '../../core/roots'
import { LevelType } from '../../data/LevelType'
import { CopyTemplateInfo } from '../../data/templates/CopyTemplateList'

const DAY = 86400
const MOST_FALLS = 2
const MOST_STARS = 5

const [EXPEDITION, ...laterExpeditions] = copies.clubExpeditionCopyList

/** The copies that one player can enter at any time. Of the club expeditions, only the first is among them. */
const soloCopies = rowsOf(CopyTemplateInfo).filter(
  ({ id }) => copies.listEvents(id).length === 0 && !laterExpeditions.includes(id),
)

/** `wait` is in days after the Wednesday on which all plays begin; `openDay` is the age of the server in days. */
const days = [
  { day: 'on an odd Thursday', wait: 1, openDay: 3, career: 1 },
  { day: 'on an even Sunday', wait: 4, openDay: 8, career: 2 },
]

/** Exchanges the first bounty until it has five stars, which makes it the hardest. */
async function chooseBounty(game: Game) {
  while (gameData.bossItemList.xuanshangList.get(1)?.star !== MOST_STARS) {
    facade.copyMessageSender.sendXuanshangFresh(1)
    await game.step(5)
  }
}

// With a slow connection, one of the days is enough.
for (const { day, wait, openDay, career } of isSlowConnection ? days.slice(1) : days) {
  for (const { id, name, missions } of soloCopies) {
    play(`a new role without equipment wins in ${name} (${id}) by automatic fighting ${day}`, async game => {
      const { calendar, actionDone, mailReceived } = game.world
      const level = id === EXPEDITION ? LevelType.shejiaoLevel : Math.max(1, missions[0]!.needLevel)
      const role = game.world.addRole('青云', HOME_SERVER, '青云', career, level)
      addMoney(role, 'diamonds', 1000)
      // Skips to the last bosses of the club expedition, since the club has no other members.
      const march = expeditionProgressOf(foundClub(role, '独行'))
      while (march.stage < STAGE_COUNT - 2) march.finishStage()
      calendar.skipTo(game.clock.seconds + wait * DAY)
      calendar.setServerDay(openDay)
      meetEntryConditions(role, id)
      const player = await game.enter('青云')
      if (id === BOUNTY) await chooseBounty(game)
      await enterCopy(game, id)
      let wins = 0
      actionDone.listen((_, action) => {
        if (action === 'copy') wins++
      })
      // The rewards of a club expedition come by mail.
      mailReceived.listen(() => wins++)
      // Half of the missions is enough, since nobody reaches the top of a tower on the first day.
      const isOver = () => gameData.copyInfo.currentId <= 0 || wins >= missions.length / 2
      await new Newcomer(game, player, { maxDeaths: MOST_FALLS }).playUntil(isOver)
      expect(wins).toBeGreaterThan(0)
    })
  }
}
