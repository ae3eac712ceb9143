import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  expeditionResetReply,
  JoinTip,
  resetExpeditionRequest,
} from '../../../src/features/club/clubMessages'
import { ClubExpeditionResetRecord } from '../../../src/features/club/clubRecords'
import { difficulties } from '../../../src/features/club/difficulties'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { type Club, clubOf, clubsOf } from '../clubs'
import type { Playing } from '../Player'
import type { World } from '../World'
import { refuseCopy } from '../world/travel'
import { COUNTED, Expedition } from './clubs/Expedition'
import { marchOf, STAGES } from './clubs/March'
import { clubLedBy } from './clubs/membership'
import { joinTip, tellEverybody } from './clubs/tell'
import { bookOf, findCopy } from './copies/CopyBook'

const { clubExpeditionCopyList: COPIES } = copies

const Result = { done: 0, poor: 1, busy: 2 }

/** A club fights through nine bosses, as hard as it can bear. Whoever comes meets the one to whom it has come. */
export default function addClubExpedition(world: World) {
  world.whenEntering(COPIES, enter)
  world.ownData.addDaily('CLUB_EXPEDITION_BOSS_HP', tellMarch)
  world.register(ProtocolCodes.CLUB_EXPEDITION_BOSS_HP, player => {
    if (player.isPlaying()) tellMarch(player)
  })
  world.answer(resetExpeditionRequest, reset)
  world.day.follow(() => {
    for (const club of clubsOf(world).list()) marchOf(club).beginDay()
  })
}

function tellMarch(player: Playing) {
  const club = clubOf(player.role)
  if (club) marchOf(club).tell(player)
}

function enter(player: Playing) {
  const { hero, role } = player
  const club = clubOf(role)
  if (!club) {
    joinTip(player, JoinTip.joinFirst)
    return refuseCopy(player)
  }
  if (marchOf(club).stage >= STAGES) return refuseCopy(player, '九关妖魔已全部降伏')
  if (bookOf(role).countLeft(COUNTED) <= 0) return refuseCopy(player, '副本次数不足')
  const place = listPlaces(club).find(({ isOpen }) => isOpen) ?? new Expedition(club, hero)
  place.admit(hero)
}

/** An officer chooses how hard the next nine are, when the last ones have fallen. */
function reset(player: Playing, { copyId }: { copyId: number }) {
  const club = clubLedBy(player.role)
  const difficulty = difficulties[COPIES.indexOf(copyId)]
  if (!club || !difficulty) return
  const march = marchOf(club)
  const isFair = march.stage >= STAGES && march.resetsLeft > 0 && club.fight >= findCopy(copyId).clubFight
  if (!isFair) return march.tell(player)
  const answer = (result: number) =>
    player.post(expeditionResetReply, filled(ClubExpeditionResetRecord, { result, copyId }))
  if (listPlaces(club).length > 0) return answer(Result.busy)
  if (club.wealth < difficulty.cost) return answer(Result.poor)
  club.gain(-difficulty.cost)
  march.resetsLeft--
  march.begin(copyId)
  answer(Result.done)
  for (const other of club.players) if (other !== player) march.tell(other)
  tellEverybody(club)
}

/** Those in which somebody is. */
function listPlaces(club: Club) {
  return [...club.world.zones.places].filter(
    place => place instanceof Expedition && place.club === club,
  ) as Expedition[]
}
