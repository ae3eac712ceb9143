import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { type Fighter, FollowClubBossItem } from './FollowClubBossItem'
import { FollowPanel } from './FollowPanel'
import { RowList } from './RowList'

type Ranked = Fighter & { readonly userId: number }

const OWN_ROW_Y = 3
/** The place of who is in no list. */
const BEYOND = '10+'

/** Who hurt a boss most, at the left edge, with the own row below. The rest of the layout is hidden at first. */
export class DamageFollowPanel extends FollowPanel {
  private readonly ownRow = this.addOwn(new FollowClubBossItem())
  private readonly ranks: RowList<Ranked, FollowClubBossItem>
  private count = 0

  /** So many places win something, and are orange. */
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

  /** The one who hurt it most comes first. */
  protected showRanks(fighters: readonly Ranked[]) {
    const isNew = fighters.length !== this.count
    this.count = fighters.length
    this.ranks.show(fighters, isNew)
  }

  /** Nobody empties the row. */
  protected showOwn(place: string, fighter?: Fighter | null) {
    this.ownRow.setData(place, fighter)
  }
}

/** The player's place in a ranking, as the own row writes it; the first who strikes leads. */
export function writeOwnPlace(fighters: readonly Pick<Ranked, 'userId'>[]) {
  if (fighters.length === 0) return '1'
  const place = fighters.findIndex(({ userId }) => userId === gameData.selfPlayerInfo?.userId) + 1
  return place > 0 ? String(place) : BEYOND
}

function makeRow(isWinner: boolean) {
  const row = new FollowClubBossItem()
  if (isWinner) row.setTextColor(ColorType.orange)
  return row
}
