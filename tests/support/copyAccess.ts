import { copies } from '../../sandbox/content/copies'
import { makePledge, pledgesOf } from '../../sandbox/server/bonds'
import { clubOf } from '../../sandbox/server/clubs'
import { clubWarRecordsOf } from '../../sandbox/server/clubWarRecords'
import { bossFightOf } from '../../sandbox/server/features/clubs/BossFight'
import { copyBookOf } from '../../sandbox/server/features/copies/CopyBook'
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

/** The name and the id of a copy, for titles and reports. */
export const nameCopy = (copyId: number) =>
  `${rowsOf(CopyTemplateInfo).find(({ id }) => id === copyId)!.name} (copy ${copyId})`

/** For copies that are only open during a timed event: the id of this event, by the id of the copy. */
export const eventByCopy = new Map(
  copyIds.flatMap(id => {
    const [event] = id === BOUNTY ? [TimedEvent.bounties] : copies.listEvents(id)
    return event ? [[id, event] as const] : []
  }),
)

export const TOWERS = [copies.YAOTA_COPYID, copies.TONGTIAN_COPYID]

/** Fulfils everything that a copy requires, so that this member of a club may enter it. */
export function meetEntryConditions(role: Role, copyId: number) {
  // A player who has been higher up in a tower would be asked whether he skips levels.
  for (const tower of TOWERS)
    Object.assign(copyBookOf(role).get(tower), { todayMaxMission: 0, maxMission: 0 })
  const { calendar, clock } = role.world
  const event = eventByCopy.get(copyId)
  if (event) calendar.skipToEvent(event)
  Object.assign(pledgesOf(role), { marriage: makePledge(1), oath: makePledge(3) })
  // Marriage and sworn friendship add to the properties.
  updateStrength(role)
  const club = clubOf(role)!
  clubWarRecordsOf(role.world).signedUpClubs.add(club)
  if (copyId !== copies.CLUBBOSS_COPYID) return
  bossFightOf(club).startFight()
  // The fight opens a minute after a club has called its boss.
  clock.advance(61_000)
}

/** Enters a copy, and waits until it is shown. */
export async function enterCopy(game: Game, copyId: number) {
  if (copyId === DUEL) facade.dispatcher.tell(EventNames.war_showWOKMatchPanel)
  else if (copyId === BOUNTY) facade.copyMessageSender.sendTeamEnterCopy(TeamKind.bounty, 1, 0)
  else facade.copyTester.enterCopy(copyId, 0)
  await game.until(`the copy ${copyId}`, () => gameData.copyInfo.currentId > 0)
  await game.arrive()
}

/** Leaves the copy, and closes all panels. */
export async function leaveCopy(game: Game) {
  const { currentId } = gameData.copyInfo
  facade.copyTester.exitCopy()
  await game.until(`the way out of ${currentId}`, () => gameData.copyInfo.currentId <= 0)
  await game.arrive()
  await game.step(30)
  facade.layerManager.closeAllPanels()
  facade.layerManager.uiPanelContainer?.close()
}
