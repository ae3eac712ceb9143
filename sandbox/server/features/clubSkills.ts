import { PropertyType } from '../../../src/data/PropertyType'
import { PropertyValue } from '../../../src/data/PropertyValue'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { clubSkillReply, trainRequest } from '../../../src/features/club/clubMessages'
import { ClubSkillRecord } from '../../../src/features/club/clubRecords'
import { filled } from '../../../src/net/wire'
import { fightOf } from '../../content/properties'
import { clubOf, standingOf } from '../clubs'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** What each training makes worth more, in this order and again from the start. */
const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType
const CYCLE = [PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI]
/** In combat power: of the first round, and how much more of each further one. */
const WORTH = 20
const PRICE = 200

/** The skills that members learn for their contribution. They stay with who leaves. */
export default function addClubSkills(world: World) {
  world.ownData.addDaily('CLUB_XINFA_INFO', tellSkills)
  world.strengths.push(role => listGains(standingOf(role).trainings))
  world.spoilt.follow(crane => {
    standingOf(crane).trainings = 14
  })
  world.register(ProtocolCodes.CLUB_XINFA_INFO, player => {
    if (player.isPlaying()) tellSkills(player)
  })
  world.answer(trainRequest, (player, { count }) => {
    const standing = standingOf(player.role)
    const round = Math.floor(standing.trainings / CYCLE.length)
    const left = CYCLE.length - (standing.trainings % CYCLE.length)
    const isFair = clubOf(player.role) && count >= 1 && count <= left
    if (isFair && pay(player, { contribution: count * PRICE * (round + 1) })) {
      standing.trainings += count
      sendStrength(player)
    }
    tellSkills(player)
  })
}

function tellSkills(player: Playing) {
  player.post(clubSkillReply, describeSkills(player.role))
}

export function describeSkills(role: Role) {
  const { trainings } = standingOf(role)
  const gains = listGains(trainings)
  return filled(ClubSkillRecord, {
    level: trainings,
    attributes: gains.map(({ id, value }) => [id, value]),
    fight: fightOf(gains),
  })
}

function listGains(trainings: number) {
  return CYCLE.map((id, place) => {
    const level = Math.floor((trainings + CYCLE.length - 1 - place) / CYCLE.length)
    return new PropertyValue(id, (WORTH * level * (level + 1)) / 2 / PropertyType.getFight(id, 1))
  })
}
