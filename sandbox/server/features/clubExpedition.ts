import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  expeditionResetReply,
  JoinTip,
  resetExpeditionRequest,
} from '../../../src/features/club/clubMessages'
import { ClubExpeditionResetRecord, ExpeditionResetResult } from '../../../src/features/club/clubRecords'
import { difficulties } from '../../../src/features/club/difficulties'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { type Club, clubOf, clubsOf } from '../clubs'
import type { ActivePlayer } from '../Player'
import type { World } from '../World'
import { refuseEntry } from '../world/travel'
import { ENTRY_COPY_ID, Expedition } from './clubs/Expedition'
import { expeditionProgressOf, STAGE_COUNT } from './clubs/ExpeditionProgress'
import { findClubLedBy } from './clubs/membership'
import { refuseWithJoinTip, sendClubToPlayers } from './clubs/updates'
import { copyBookOf, findCopy } from './copies/CopyBook'

/** One copy for each difficulty, the easiest first. */
const { clubExpeditionCopyList: COPIES } = copies

/** A club fights nine bosses, one after the other. Whenever members enter, they meet the present boss. */
export default function addClubExpedition(world: World) {
  world.whenEntering(COPIES, enterExpedition)
  world.loginData.addDaily('CLUB_EXPEDITION_BOSS_HP', sendExpeditionProgress)
  world.answerCode(ProtocolCodes.CLUB_EXPEDITION_BOSS_HP, sendExpeditionProgress)
  world.answer(resetExpeditionRequest, resetExpedition)
  world.dayBegan.listen(() => {
    for (const club of clubsOf(world).list()) expeditionProgressOf(club).beginDay()
  })
}

function sendExpeditionProgress(player: ActivePlayer) {
  const club = clubOf(player.role)
  if (club) expeditionProgressOf(club).send(player)
}

function enterExpedition(player: ActivePlayer) {
  const { hero, role } = player
  const club = clubOf(role)
  if (!club) return refuseWithJoinTip(player, JoinTip.joinFirst)
  if (expeditionProgressOf(club).stage >= STAGE_COUNT) return refuseEntry(player, '九关妖魔已全部降伏')
  if (copyBookOf(role).countLeft(ENTRY_COPY_ID) <= 0) return refuseEntry(player, '副本次数不足')
  const expedition = listExpeditions(club).find(({ isOpen }) => isOpen) ?? new Expedition(club, hero)
  expedition.admit(hero)
}

/** After the ninth boss an officer chooses the difficulty of the next expedition. */
function resetExpedition(player: ActivePlayer, { copyId }: { copyId: number }) {
  const club = findClubLedBy(player.role)
  const difficulty = difficulties[COPIES.indexOf(copyId)]
  if (!club || !difficulty) return
  const progress = expeditionProgressOf(club)
  const isAllowed =
    progress.stage >= STAGE_COUNT && progress.resetsLeft > 0 && club.combatPower >= findCopy(copyId).clubFight
  if (!isAllowed) return progress.send(player)
  const sendResult = (result: number) =>
    player.post(expeditionResetReply, filled(ClubExpeditionResetRecord, { result, copyId }))
  if (listExpeditions(club).length > 0) return sendResult(ExpeditionResetResult.fightGoesOn)
  if (club.wealth < difficulty.cost) return sendResult(ExpeditionResetResult.clubTooPoor)
  club.addWealth(-difficulty.cost)
  progress.resetsLeft--
  progress.start(copyId)
  sendResult(ExpeditionResetResult.done)
  for (const other of club.players) if (other !== player) progress.send(other)
  sendClubToPlayers(club)
}

/** The copies in which members of this club are fighting. */
function listExpeditions(club: Club) {
  return [...club.world.zones.instances].filter(
    instance => instance instanceof Expedition && instance.club === club,
  ) as Expedition[]
}
