import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { onClickInList } from '../../../ui/common/onClick'
import { showFigure } from '../../../ui/common/showFigure'
import { QVListView } from '../../../ui/widgets/QVListView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { PlayerDetailInfo } from '../PlayerDetailInfo'
import { compareFights } from './compareFights'
import { LookCompareItem, LookCompareItem2 } from './LookCompareItem'

/** How both figures are placed. `y` is multiplied by the scale. */
const FIGURE = { x: 40, y: -12, scale: 1.1, order: 30 }

/** Compares the own player with the one he looks at: both figures, and their combat power in groups that fold out. */
export class LookComparePanel extends QVPanel {
  private readonly list = this.find('scrollowView', QVListView)
  private comparison = compareFights()
  private readonly groupViews = this.comparison.map(() => this.makeGroup())
  /** The rows of the open group. */
  private rowViews: LookCompareItem2[] = []

  constructor() {
    super('lookComparePanel.ExportJson')
    this.showPicture('imgTitle', 'outPic/commonBarBg.png')
    this.showPicture('leftBackGround', 'outPic/role_bg.png')
    this.showPicture('rightBackGround', 'outPic/role_bg.png')
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    followGrowth(this, this.compare)
    this.compare()
    this.showPlayer(2, gameData.lookInfo.playerInfo)
    this.layOutList()
  }

  private compare() {
    this.showPlayer(1, gameData.selfPlayerInfo!)
    this.comparison = compareFights()
    this.showComparison()
  }

  private showComparison() {
    for (const [i, view] of this.groupViews.entries()) {
      const group = this.comparison[i]!
      view.show(group)
      if (!view.getFold()) for (const [j, row] of this.rowViews.entries()) row.show(group.rows[j]!)
    }
  }

  private makeGroup() {
    const view = this.own(new LookCompareItem())
    onClickInList(view, () => this.toggleGroup(view), this)
    return view
  }

  /** Folds a group out or in. Only one group is open at a time. */
  private toggleGroup(chosen: LookCompareItem) {
    const isOpening = chosen.getFold()
    for (const view of this.groupViews) view.setFold(view !== chosen || !isOpening)
    for (const row of this.rowViews) this.drop(row)
    const { rows } = this.comparison[this.groupViews.indexOf(chosen)]!
    this.rowViews = isOpening ? rows.map(() => this.own(new LookCompareItem2())) : []
    this.showComparison()
    this.layOutList()
  }

  private layOutList() {
    this.list.removeAllItems()
    for (const view of this.groupViews) {
      this.list.pushBackItem(view)
      if (!view.getFold()) for (const row of this.rowViews) this.list.pushBackItem(row)
    }
    this.list.resetPos()
  }

  private showPlayer(side: number, player: PlayerDetailInfo) {
    const { nick, xianwei, combat, characterInfo } = player
    const rank = xianwei > 1 ? `（${NameType.getXianweiName(xianwei)}）` : ''
    this.setTexts({ [`name${side}`]: nick + rank, [`combatNum${side}`]: combat })
    const { x, scale, order } = FIGURE
    const y = (FIGURE.y + characterInfo.getYOffset()) * scale
    showFigure(this, `playerView${side}`, player, { x, y, scale, zOrder: order })
  }
}
