import { facade, gameData } from '../../../core/roots'
import { onClickInList } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { RankItemInfo } from '../rankRecords'
import type { RankKind } from './rankKinds'

const WIDE_COLUMNS = ['playerName', 'fightValue1', 'fightValue2', 'fightValue3', 'fightValue4']
const COLUMNS = ['playerName', 'riderName', 'starName', 'fightValue']
const FLAGGED_PLACES = 3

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

  showColumns(rank: number | string, columns: readonly (string | number)[]) {
    const isFlagged = typeof rank === 'number' && rank <= FLAGGED_PLACES
    this.reveal(isFlagged, 'rankImg')
    if (isFlagged) this.find('rankImg', QVSprite).setFrame(`flag/ui_rankNo${rank}.png`)
    const names = this.kind.isWide ? WIDE_COLUMNS : COLUMNS
    this.setTexts({
      rankLabel: isFlagged ? '' : rank,
      ...Object.fromEntries(names.map((name, i) => [name, columns[i] ?? ''])),
    })
  }

  /** For a player who has nothing that this ranking compares. */
  showNothing() {
    this.setTexts({ rankLabel: '你当前未有排名信息' })
    this.find('rankLabel').x = this.width / 2
  }

  /** Adds the button that opens the player view. When that closes, this ranking opens again. */
  addLookButton({ userId, serverId }: RankItemInfo) {
    this.reveal(true, 'iconImg')
    const look = () => {
      if (facade.accountMessageSender.sendLook(userId, serverId)) gameData.lookInfo.panelType = this.kind.type
    }
    onClickInList(this.find('iconImg', QVSprite), look, this)
  }
}
