import { ClubTreeAwardTemplateInfo } from '../../../src/data/templates/ClubTreeAwardTemplateList'
import { treeAwardRequest, waterRequest } from '../../../src/features/club/clubMessages'
import { TREE_GROWTH } from '../../../src/features/club/clubRules'
import { items } from '../../content/ids'
import { claim } from '../claims'
import { clubOf, standingOf } from '../clubs'
import { sendItems } from '../goods'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { tellEverybody, tellStanding } from './clubs/tell'

/** The tree that a club waters together, every day from the seed on. */
export default function addClubTree(world: World) {
  const rows = rowsOf(ClubTreeAwardTemplateInfo)
  const full = Math.max(...rows.map(({ value }) => value))
  world.spoilt.follow(crane => crane.inventory.add([[items.nectar, 60]]))
  world.answer(waterRequest, (player, { count }) => {
    const { role } = player
    const club = clubOf(role)
    if (!club) return
    // A client offers one for each point that is missing.
    const drops = Math.min(
      count,
      Math.ceil((full - club.growth) / TREE_GROWTH),
      role.inventory.count(items.nectar),
    )
    if (drops > 0) {
      role.inventory.takeKind(items.nectar, drops)
      sendItems(player)
      club.growth = Math.min(full, club.growth + drops * TREE_GROWTH)
    }
    tellEverybody(club)
  })
  world.answer(treeAwardRequest, (player, { id }) => {
    const row = rows.find(each => each.id === id)
    const { treeAwards } = standingOf(player.role)
    const growth = clubOf(player.role)?.growth ?? 0
    claim(player, {
      refusal: !row || growth < row.value ? '神树成长值不足' : treeAwards.has(id) && '奖励已领取',
      gifts: row?.items ?? [],
      take: () => treeAwards.add(id),
      tell: tellStanding,
    })
  })
}
