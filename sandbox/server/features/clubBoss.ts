import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  clubBossReply,
  JoinTip,
  StartBossResult,
  startBossReply,
} from '../../../src/features/club/clubMessages'
import { ClubBossRecord, ClubBossState } from '../../../src/features/club/clubRecords'
import { BOSS_PRICE } from '../../../src/features/club/clubRules'
import { copies } from '../../content/copies'
import { DAY } from '../Clock'
import { type Club, clubOf, clubsOf, isNewMember } from '../clubs'
import type { ActivePlayer } from '../Player'
import type { World } from '../World'
import { refuseEntry } from '../world/travel'
import { bossFightOf } from './clubs/BossFight'
import { findClubLedBy } from './clubs/membership'
import { refuseWithJoinTip, sendClubToPlayers, sendJoinTip } from './clubs/updates'
import { findCopy } from './copies/CopyBook'

const { CLUBBOSS_COPYID: COPY } = copies

/** Once a day an officer can call the club's bosses, and all members may fight them. */
export default function addClubBoss(world: World) {
  world.loginData.addDaily('CLUB_BOSS_COPYINFO', player => {
    const club = clubOf(player.role)
    if (club) bossFightOf(club).sendState(player)
    else player.post(clubBossReply, new ClubBossRecord())
  })
  world.dayBegan.listen(() => {
    for (const club of clubsOf(world).list()) bossFightOf(club).beginDay()
  })
  world.answerCode(ProtocolCodes.CLUB_BOSS_STARTCOPY, player => {
    const club = findClubLedBy(player.role)
    if (!club) return
    summonBosses(player, club)
    // The client's button waits for this reply, also after a refusal or a second press.
    bossFightOf(club).sendState(player)
  })
  world.whenEntering([COPY], enterFight)
}

function enterFight(player: ActivePlayer) {
  const { hero, role } = player
  const club = clubOf(role)
  if (!club) return refuseWithJoinTip(player, JoinTip.joinFirst)
  if (isNewMember(role)) return refuseWithJoinTip(player, JoinTip.joinedToday)
  const fight = bossFightOf(club)
  const minLevel = getMinEntryLevel()
  if (!fight.isOpen) return refuseEntry(player, '家族伏魔活动未开启')
  if (role.self.level < minLevel) return refuseEntry(player, `${minLevel}级可进入`)
  fight.join(hero)
}

function summonBosses(player: ActivePlayer, club: Club) {
  const fight = bossFightOf(club)
  if (fight.state !== ClubBossState.none) return
  const { clock } = club.world
  if (clock.seconds - club.foundedAt < DAY)
    return player.post(startBossReply, { result: StartBossResult.clubTooYoung })
  // Members who have joined today may not fight, so the bosses would come for nobody.
  if (club.players.every(({ role }) => isNewMember(role))) return sendJoinTip(player, JoinTip.joinedToday)
  if (club.wealth < BOSS_PRICE) return player.tip('家族财富不足!')
  club.addWealth(-BOSS_PRICE)
  fight.startFight()
  sendClubToPlayers(club)
  for (const member of club.players) {
    if (canEnterNow(member)) member.post(startBossReply, { result: StartBossResult.summoned })
  }
}

/** Whether the member could enter the copy right now. */
function canEnterNow({ hero, role }: ActivePlayer) {
  return (
    !isNewMember(role) && role.self.level >= getMinEntryLevel() && hero.zone?.copyId === 0 && !hero.isDead
  )
}

const getMinEntryLevel = () => findCopy(COPY).missions[0].needLevel
