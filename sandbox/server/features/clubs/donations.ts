import { Donation, donateReply, JoinTip } from '../../../../src/features/club/clubMessages'
import { donationRules } from '../../../../src/features/club/clubRules'
import { type Club, clubHistoryOf, clubOf } from '../../clubs'
import { pay } from '../../goods'
import { changeMoney } from '../../money'
import type { ActivePlayer } from '../../Player'
import { sendClubToPlayers, sendJoinTip } from './updates'

/** A donation adds the same worth to the club's wealth and to the member's contribution. */
export function donate(player: ActivePlayer, { kind }: { kind: number }) {
  const club = clubOf(player.role)
  if (!club) return sendJoinTip(player, JoinTip.joinFirst)
  const worth = payDonation(player, club, kind)
  if (worth === 0) return
  club.addWealth(worth)
  changeMoney(player, 'contribution', worth)
  player.post(donateReply, { kind })
  sendClubToPlayers(club)
}

/** Returns the donation's worth, or 0 if it was refused. */
function payDonation(player: ActivePlayer, club: Club, kind: number) {
  if (kind === Donation.diamonds) return payDiamonds(player)
  if (kind === Donation.copper) return payCopper(player, club)
  return 0
}

function payDiamonds(player: ActivePlayer) {
  const { vipLevel, price, worth } = donationRules.diamonds
  const { role } = player
  if (role.self.vipLevel < vipLevel || !pay(player, { anyDiamonds: price })) return 0
  clubHistoryOf(role).diamondDonations++
  return worth
}

function payCopper(player: ActivePlayer, club: Club) {
  const { price, worth, maxPerMember, maxPerClub } = donationRules.copper
  const history = clubHistoryOf(player.role)
  if (history.copperDonations >= maxPerMember || club.copperDonations >= maxPerClub) {
    player.tip('已达今日最高捐献次数!')
    return 0
  }
  if (!pay(player, { copper: price })) return 0
  history.copperDonations++
  club.copperDonations++
  return worth
}
