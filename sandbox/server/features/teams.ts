import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  createBountyTeamRequest,
  TeamAnswer,
  TeamKind,
  teamMessages,
} from '../../../src/features/copy/teamMessages'
import type { World } from '../World'
import { teamsOf } from './copies/Teams'
import { stopWaiting } from './copies/waiting'

/** Teams of up to three, for the guard copy and for bounties. */
export default function addTeams(world: World) {
  const teams = teamsOf(world)
  // A new map closes the windows in which the player waits for others, so he stops waiting.
  world.playerArrived.listen(({ hero }) => stopWaiting(hero))
  world.playerLeft.listen(({ hero }) => {
    stopWaiting(hero)
    teams.refuseInvitationOf(hero)
  })
  world.answerCode(ProtocolCodes.COPY_CREATETEAM, ({ hero }) => teams.create(hero, TeamKind.guard))
  world.answer(createBountyTeamRequest, ({ hero }, { position }) => {
    teams.create(hero, TeamKind.bounty, position)
  })
  for (const kind of Object.values(TeamKind)) {
    const messages = teamMessages[kind]
    world.answer(messages.invite, ({ hero }, { userId, group }) => teams.invite(hero, kind, userId, group))
    world.answer(messages.answer, ({ hero }, { userId, answer }) => {
      teams.answer(hero, kind, userId, answer === TeamAnswer.accept)
    })
    world.answer(messages.kick, ({ hero }, { slot }) => teams.kick(hero, slot))
    world.answerCode(messages.quit, ({ hero }) => teams.quit(hero))
    world.answerCode(messages.askMembers, ({ hero }) => teams.find(hero)?.sendMembers())
  }
}
