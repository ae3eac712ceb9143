import { copies } from '../../sandbox/content/copies'
import { makePledge, pledgesOf } from '../../sandbox/server/bonds'
import { clubOf } from '../../sandbox/server/clubs'
import { clubWarOf } from '../../sandbox/server/clubWar'
import { bossFightOf } from '../../sandbox/server/features/clubs/BossFight'
import { bookOf } from '../../sandbox/server/features/copies/CopyBook'
import type { Role } from '../../sandbox/server/Role'
import { rowsOf } from '../../sandbox/server/rows'
import { updateStrength } from '../../sandbox/server/strength'
import { facade, gameData } from '../../src/core/roots'
import { EventNames } from '../../src/data/EventNames'
import { TimedEvent } from '../../src/data/TimedEvent'
import { CopyTemplateInfo } from '../../src/data/templates/CopyTemplateList'
import { TeamKind } from '../../src/features/copy/teamMessages'
import type { Game } from './Game'

export const { TGXS_COPYID: BOUNTY, WANGZHE_COPYID: DUEL } = copies

export const copyIds = rowsOf(CopyTemplateInfo).map(({ id }) => id)

/** The timed events in whose hours copies are open. */
export const hours = new Map(
  copyIds.flatMap(id => {
    const [event] = id === BOUNTY ? [TimedEvent.bounties] : copies.listEvents(id)
    return event ? [[id, event] as const] : []
  }),
)

export const TOWERS = [copies.YAOTA_COPYID, copies.TONGTIAN_COPYID]

/** Whatever must be so that a member of a club may enter. */
export function openCopy(role: Role, copyId: number) {
  // Who was higher up before would be offered a leap.
  for (const tower of TOWERS) Object.assign(bookOf(role).get(tower), { todayMaxMission: 0, maxMission: 0 })
  const { calendar, clock } = role.world
  const event = hours.get(copyId)
  if (event) calendar.skipToEvent(event)
  Object.assign(pledgesOf(role), { marriage: makePledge(1), oath: makePledge(3) })
  // A bond makes stronger.
  updateStrength(role)
  const club = clubOf(role)!
  clubWarOf(role.world).signed.add(club)
  if (copyId !== copies.CLUBBOSS_COPYID) return
  bossFightOf(club).begin()
  clock.advanceTo(clock.time + 61_000)
}

/** Until the player sees it. */
export async function enterCopy(game: Game, copyId: number) {
  if (copyId === DUEL) facade.dispatcher.tell(EventNames.war_showWOKMatchPanel)
  else if (copyId === BOUNTY) facade.copyMessageSender.sendTeamEnterCopy(TeamKind.bounty, 1, 0)
  else facade.copyTester.enterCopy(copyId, 0)
  await game.until(`the copy ${copyId}`, () => gameData.copyInfo.currentId > 0)
  await game.arrive()
}

/** Back to where he was, with nothing before the world. */
export async function leaveCopy(game: Game) {
  const { currentId } = gameData.copyInfo
  facade.copyTester.exitCopy()
  await game.until(`the way out of ${currentId}`, () => gameData.copyInfo.currentId <= 0)
  await game.arrive()
  await game.step(30)
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
}
