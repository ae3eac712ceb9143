import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { clubSkillReply, trainRequest } from '../../../src/features/club/clubMessages'
import { ClubSkillRecord } from '../../../src/features/club/clubRecords'
import { ARTS, getTrainingPrice, TRAINING_WORTH } from '../../../src/features/club/clubRules'
import { filled } from '../../../src/net/wire'
import { fightOf } from '../../content/properties'
import { clubHistoryOf, clubOf } from '../clubs'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** Skills that members train with their contribution. A member who leaves the club keeps them. */
export default function addClubSkills(world: World) {
  world.loginData.addDaily('CLUB_XINFA_INFO', sendSkills)
  world.strengthSources.push(role => listGains(clubHistoryOf(role).trainings))
  world.veteransCreated.listen(crane => {
    clubHistoryOf(crane).trainings = 14
  })
  world.register(ProtocolCodes.CLUB_XINFA_INFO, player => {
    if (player.isPlaying()) sendSkills(player)
  })
  world.answer(trainRequest, (player, { count }) => {
    const standing = clubHistoryOf(player.role)
    const left = ARTS.length - (standing.trainings % ARTS.length)
    const isAllowed = clubOf(player.role) && count >= 1 && count <= left
    if (isAllowed && pay(player, { contribution: count * getTrainingPrice(standing.trainings) })) {
      standing.trainings += count
      sendStrength(player)
    }
    sendSkills(player)
  })
}

function sendSkills(player: ActivePlayer) {
  player.post(clubSkillReply, describeSkills(player.role))
}

export function describeSkills(role: Role) {
  const { trainings } = clubHistoryOf(role)
  const gains = listGains(trainings)
  return filled(ClubSkillRecord, {
    level: trainings,
    attributes: gains.map(({ id, value }) => [id, value]),
    fight: fightOf(gains),
  })
}

function listGains(trainings: number) {
  return ARTS.map((id, place) => {
    const level = Math.floor((trainings + ARTS.length - 1 - place) / ARTS.length)
    return new PropertyValue(id, (TRAINING_WORTH * level * (level + 1)) / 2 / PropertyType.getFight(id, 1))
  })
}
