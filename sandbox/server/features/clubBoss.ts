import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { clubBossReply, JoinTip, startBossReply } from '../../../src/features/club/clubMessages'
import { ClubBossRecord, ClubBossState } from '../../../src/features/club/clubRecords'
import { BOSS_PRICE } from '../../../src/features/club/clubRules'
import { copies } from '../../content/copies'
import { type Club, clubOf, clubsOf, DAY, isNewMember } from '../clubs'
import type { Playing } from '../Player'
import type { World } from '../World'
import { refuseCopy } from '../world/travel'
import { bossFightOf } from './clubs/BossFight'
import { clubLedBy } from './clubs/membership'
import { joinTip, tellEverybody } from './clubs/tell'
import { findCopy } from './copies/CopyBook'

const { CLUBBOSS_COPYID: COPY } = copies
const Answer = { called: 0, tooYoung: 1 }

/** Once a day an officer calls the club's bosses, and all its members may fight them. */
export default function addClubBoss(world: World) {
  world.ownData.addDaily('CLUB_BOSS_COPYINFO', player => {
    const club = clubOf(player.role)
    if (club) bossFightOf(club).tell(player)
    else player.post(clubBossReply, new ClubBossRecord())
  })
  world.day.follow(() => {
    for (const club of clubsOf(world).list()) bossFightOf(club).beginDay()
  })
  world.register(ProtocolCodes.CLUB_BOSS_STARTCOPY, player => {
    const club = player.isPlaying() && clubLedBy(player.role)
    if (!club) return
    call(player, club)
    // His button waits for it, also after a refusal and a second press.
    bossFightOf(club).tell(player)
  })
  world.whenEntering([COPY], player => {
    const { hero, role } = player
    const club = clubOf(role)
    const tip = !club ? JoinTip.joinFirst : isNewMember(role) ? JoinTip.joinedToday : undefined
    if (!club || tip) {
      joinTip(player, tip!)
      return refuseCopy(player)
    }
    const fight = bossFightOf(club)
    if (!fight.isOpen) refuseCopy(player, '家族伏魔活动未开启')
    else if (role.self.level < needLevel()) refuseCopy(player, `${needLevel()}级可进入`)
    else fight.join(hero)
  })
}

function call(player: Playing, club: Club) {
  const fight = bossFightOf(club)
  if (fight.state !== ClubBossState.none) return
  const { clock } = club.world
  if (clock.seconds - club.foundedAt < DAY) return player.post(startBossReply, { result: Answer.tooYoung })
  // They would come for nobody.
  if (club.players.every(({ role }) => isNewMember(role))) return joinTip(player, JoinTip.joinedToday)
  if (club.wealth < BOSS_PRICE) return player.tip('家族财富不足!')
  club.gain(-BOSS_PRICE)
  fight.begin()
  tellEverybody(club)
  for (const member of club.players) {
    if (canCome(member)) member.post(startBossReply, { result: Answer.called })
  }
}

/** At this moment. */
function canCome({ hero, role }: Playing) {
  return !isNewMember(role) && role.self.level >= needLevel() && hero.zone?.copyId === 0 && !hero.isDead
}

const needLevel = () => findCopy(COPY).missions[0]!.needLevel
