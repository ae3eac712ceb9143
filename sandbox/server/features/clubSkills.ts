import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { clubSkillReply, trainRequest } from '../../../src/features/club/clubMessages'
import { ClubSkillRecord } from '../../../src/features/club/clubRecords'
import {
  getTrainingPrice,
  TRAINED_PROPERTIES,
  TRAINING_COMBAT_POWER,
} from '../../../src/features/club/clubRules'
import { filled } from '../../../src/net/wire'
import { fightOf } from '../../content/properties'
import { clubHistoryOf, clubOf } from '../clubs'
import { pay } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** Skills that members train with their contribution. A member who leaves the club keeps them. */
export default function addClubSkills(world: World) {
  world.loginData.addDaily('CLUB_XINFA_INFO', sendClubSkills)
  world.strengthSources.push(role => listProperties(clubHistoryOf(role).trainings))
  world.veteransCreated.listen(veteran => {
    clubHistoryOf(veteran).trainings = 14
  })
  world.answerCode(ProtocolCodes.CLUB_XINFA_INFO, sendClubSkills)
  world.answer(trainRequest, (player, { count }) => {
    train(player, count)
    sendClubSkills(player)
  })
}

/**
 * Raises the next `count` properties by a level. A round raises each property once, at the same price. A request beyond
 * the present round is refused.
 */
function train(player: ActivePlayer, count: number) {
  const history = clubHistoryOf(player.role)
  const { trainings } = history
  const leftInRound = TRAINED_PROPERTIES.length - (trainings % TRAINED_PROPERTIES.length)
  if (!clubOf(player.role) || count < 1 || count > leftInRound) return
  if (!pay(player, { contribution: count * getTrainingPrice(trainings) })) return
  history.trainings += count
  updateAndSendStrength(player)
}

function sendClubSkills(player: ActivePlayer) {
  player.post(clubSkillReply, describeClubSkills(player.role))
}

export function describeClubSkills(role: Role) {
  const { trainings } = clubHistoryOf(role)
  const properties = listProperties(trainings)
  return filled(ClubSkillRecord, {
    level: trainings,
    properties: properties.map(({ id, value }) => [id, value]),
    fight: fightOf(properties),
  })
}

/** The properties that this many trainings give. Each training raises the next property by a level. */
function listProperties(trainings: number) {
  const fullRounds = Math.floor(trainings / TRAINED_PROPERTIES.length)
  const trainedInRound = trainings % TRAINED_PROPERTIES.length
  return TRAINED_PROPERTIES.map((id, i) => {
    const level = i < trainedInRound ? fullRounds + 1 : fullRounds
    // Level 1 adds the combat power of `TRAINING_COMBAT_POWER`, level 2 twice as much, and so on.
    const combatPower = (TRAINING_COMBAT_POWER * level * (level + 1)) / 2
    return new PropertyValue(id, combatPower / PropertyType.getFight(id, 1))
  })
}
