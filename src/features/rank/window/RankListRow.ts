import { facade, gameData } from '../../../core/roots'
import { onClickInList } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { RankItemInfo } from '../rankRecords'
import type { RankKind } from './rankKinds'

// The labels of the columns, by their layout names
const WIDE_COLUMN_LABELS = ['playerName', 'fightValue1', 'fightValue2', 'fightValue3', 'fightValue4']
const COLUMN_LABELS = ['playerName', 'riderName', 'starName', 'fightValue']
/** The first three ranks have a medal instead of a number. */
const LAST_MEDAL_RANK = 3

/** A row of a ranking. */
export class RankListRow extends QVNode {
  constructor(private readonly kind: RankKind) {
    super(kind.isWide ? 'rankFashionItem.ExportJson' : 'rankRiderItem.ExportJson')
    this.reveal(false, 'rankImg', 'iconImg')
    if (!kind.isWide) this.reveal(false, 'upBtn_Copy0', 'titleLabel')
  }

  showRow(row: RankItemInfo) {
    this.showColumns(row.rank, this.kind.getColumns(row))
  }

  /** The rank is a text such as "20+" for a player who is not in the list. */
  showColumns(rank: number | string, columns: readonly (string | number)[]) {
    const hasMedal = typeof rank === 'number' && rank <= LAST_MEDAL_RANK
    this.reveal(hasMedal, 'rankImg')
    if (hasMedal) this.find('rankImg', QVSprite).setFrame(`flag/ui_rankNo${rank}.png`)
    this.setTexts({ rankLabel: hasMedal ? '' : rank })
    const labels = this.kind.isWide ? WIDE_COLUMN_LABELS : COLUMN_LABELS
    labels.forEach((label, i) => {
      this.setTexts({ [label]: columns[i] ?? '' })
    })
  }

  /** For a player who has nothing that this ranking compares. */
  showUnranked() {
    this.setTexts({ rankLabel: '你当前未有排名信息' })
    this.find('rankLabel').x = this.width / 2
  }

  /** Adds the button that opens the player view. When that closes, this ranking opens again. */
  addLookButton({ userId, serverId }: RankItemInfo) {
    this.reveal(true, 'iconImg')
    const look = () => {
      const isSent = facade.accountMessageSender.sendLook(userId, serverId)
      if (isSent) gameData.lookInfo.panelType = this.kind.type
    }
    onClickInList(this.find('iconImg', QVSprite), look, this)
  }
}
