import { ClubTreeAwardTemplateInfo } from '../../../src/data/templates/ClubTreeAwardTemplateList'
import { treeAwardRequest, waterRequest } from '../../../src/features/club/clubMessages'
import { TREE_GROWTH } from '../../../src/features/club/clubRules'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { clubHistoryOf, clubOf } from '../clubs'
import { sendItems } from '../goods'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { sendClubToPlayers, sendOwnClubData } from './clubs/updates'

/** A tree that the members of a club water together. Every day it begins as a seed. */
export default function addClubTree(world: World) {
  const rows = rowsOf(ClubTreeAwardTemplateInfo)
  const full = Math.max(...rows.map(({ value }) => value))
  world.veteransCreated.listen(crane => crane.inventory.add([[items.nectar, 60]]))
  world.answer(waterRequest, (player, { count }) => {
    const { role } = player
    const club = clubOf(role)
    if (!club) return
    // The client offers a drop for each missing point, but a drop is worth several points.
    const drops = Math.min(
      count,
      Math.ceil((full - club.treeGrowth) / TREE_GROWTH),
      role.inventory.count(items.nectar),
    )
    if (drops > 0) {
      role.inventory.takeByTemplate(items.nectar, drops)
      sendItems(player)
      club.treeGrowth = Math.min(full, club.treeGrowth + drops * TREE_GROWTH)
    }
    sendClubToPlayers(club)
  })
  world.answer(treeAwardRequest, (player, { id }) => {
    const row = rows.find(each => each.id === id)
    const { treeAwards } = clubHistoryOf(player.role)
    const growth = clubOf(player.role)?.treeGrowth ?? 0
    claim(player, {
      refusal: !row || growth < row.value ? '神树成长值不足' : treeAwards.has(id) && '奖励已领取',
      gifts: row?.items ?? [],
      markClaimed: () => treeAwards.add(id),
      sendState: sendOwnClubData,
    })
  })
}
