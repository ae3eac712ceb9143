import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { type Fighter, FollowClubBossItem } from './FollowClubBossItem'
import { FollowPanel } from './FollowPanel'
import { RowList } from './RowList'

type RankedFighter = Fighter & { readonly userId: number }

const OWN_ROW_Y = 3
/** The shown rank of a player who is not in the list of the first ten. */
const NOT_LISTED = '10+'

/**
 * The ranking by damage to a boss, at the left edge of the screen, with the player's own row below it. The portrait
 * and the time of the layout are hidden until a subclass needs them.
 */
export class DamageFollowPanel extends FollowPanel {
  private readonly ownRow = this.addOwn(new FollowClubBossItem())
  private readonly ranks: RowList<RankedFighter, FollowClubBossItem>
  private rankedCount = 0

  /** The first `winners` ranks win something, so their rows are orange. */
  constructor(title: string, winners = 0) {
    super('followClubBossPanel.ExportJson')
    this.setTexts({ bossNameLabel: title })
    this.reveal(false, 'headView', 'timeLayer')
    this.ownRow.setTextColor(ColorType.green)
    this.ownRow.y = OWN_ROW_Y
    this.ranks = new RowList(this, 'rankPanel', {
      make: (_, i) => makeRow(i < winners),
      fill: (row, fighter, i) => row.setData(i + 1, fighter),
    })
  }

  /** The fighters must be sorted by damage, the highest first. */
  protected showRanks(fighters: readonly RankedFighter[]) {
    const hasOtherLength = fighters.length !== this.rankedCount
    this.rankedCount = fighters.length
    this.ranks.show(fighters, { fromStart: hasOtherLength })
  }

  /** Shows the player's own rank and damage. Without a fighter the row is empty. */
  protected showOwnRank(place: string, fighter?: Fighter | null) {
    this.ownRow.setData(place, fighter)
  }
}

/** The player's rank as text. As long as the ranking is empty it is 1. */
export function describeOwnRank(fighters: readonly Pick<RankedFighter, 'userId'>[]) {
  if (fighters.length === 0) return '1'
  const place = fighters.findIndex(({ userId }) => userId === gameData.selfPlayerInfo?.userId) + 1
  return place > 0 ? String(place) : NOT_LISTED
}

function makeRow(isWinner: boolean) {
  const row = new FollowClubBossItem()
  if (isWinner) row.setTextColor(ColorType.orange)
  return row
}
