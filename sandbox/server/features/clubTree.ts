import { ClubTreeAwardTemplateInfo } from '../../../src/data/templates/ClubTreeAwardTemplateList'
import { treeAwardRequest, waterRequest } from '../../../src/features/club/clubMessages'
import { GROWTH_PER_NECTAR } from '../../../src/features/club/clubRules'
import { items } from '../../content/ids'
import { claim, mailUnclaimed } from '../claims'
import { type Club, clubHistoryOf, clubOf, clubsOf } from '../clubs'
import { sendItems } from '../goods'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sendClubToPlayers, sendOwnClubData } from './clubs/updates'

/** A tree that the members of a club water together. Every day it begins as a seed. */
export default function addClubTree(world: World) {
  world.veteransCreated.listen(veteran => veteran.inventory.add([[items.nectar, 60]]))
  world.answer(waterRequest, waterTree)
  world.answer(treeAwardRequest, claimTreeReward)
  world.dayEnded.listen(() => {
    for (const club of clubsOf(world).list()) mailUnclaimedRewards(club)
  })
}

function waterTree(player: ActivePlayer, { count }: { count: number }) {
  const { role } = player
  const club = clubOf(role)
  if (!club) return
  const fullGrowth = Math.max(...rowsOf(ClubTreeAwardTemplateInfo).map(({ value }) => value))
  // The client offers a drop for each missing point, but a drop is worth several points.
  const missingDrops = Math.ceil((fullGrowth - club.treeGrowth) / GROWTH_PER_NECTAR)
  const drops = Math.min(count, missingDrops, role.inventory.count(items.nectar))
  if (drops > 0) {
    role.inventory.removeByTemplate(items.nectar, drops)
    sendItems(player)
    club.treeGrowth = Math.min(fullGrowth, club.treeGrowth + drops * GROWTH_PER_NECTAR)
  }
  sendClubToPlayers(club)
}

function claimTreeReward(player: ActivePlayer, { id }: { id: number }) {
  const row = rowsOf(ClubTreeAwardTemplateInfo).find(each => each.id === id)
  const { claimedTreeAwards } = clubHistoryOf(player.role)
  const growth = clubOf(player.role)?.treeGrowth ?? 0
  const isReached = row && growth >= row.value
  claim(player, {
    refusal: (!isReached && '神树成长值不足') || (claimedTreeAwards.has(id) && '奖励已领取'),
    gifts: row?.items ?? [],
    markClaimed: () => claimedTreeAwards.add(id),
    sendState: sendOwnClubData,
  })
}

function mailUnclaimedRewards({ world, treeGrowth, members }: Club) {
  const reachedRows = rowsOf(ClubTreeAwardTemplateInfo).filter(({ value }) => value <= treeGrowth)
  for (const { person } of members) {
    const role = world.roles.get(person.id)
    if (!role) continue
    const { claimedTreeAwards } = clubHistoryOf(role)
    const gifts = reachedRows.filter(({ id }) => !claimedTreeAwards.has(id)).flatMap(({ items }) => items)
    mailUnclaimed(role, { title: '家族神树', rewards: '神树成长奖励', gifts })
  }
}
