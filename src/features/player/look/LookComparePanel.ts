import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { onClickInList } from '../../../ui/common/onClick'
import { showFigure } from '../../../ui/common/showFigure'
import { showLandscape } from '../../../ui/common/showLandscape'
import { QVListView } from '../../../ui/widgets/QVListView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { PlayerDetailInfo } from '../PlayerDetailInfo'
import { type ComparedGroup, compareCombatPower } from './compareCombatPower'
import { LookCompareItem, LookCompareItem2 } from './LookCompareItem'

/** How the figures of the two players are placed. `y` is multiplied by the scale. */
const FIGURE_PLACEMENT = { x: 40, y: -12, scale: 1.1, zOrder: 30 }
/** Lower immortal ranks are not shown behind the name. */
const FIRST_SHOWN_RANK = 2

/** Compares the local player with another player: their figures, and their combat power in groups that fold out. */
export class LookComparePanel extends QVPanel {
  private readonly list = this.find('scrollowView', QVListView)
  private comparison = compareCombatPower()
  private readonly groupViews = this.comparison.map(() => this.makeGroup())
  /** The rows of the open group. */
  private rowViews: LookCompareItem2[] = []

  constructor() {
    super('lookComparePanel.ExportJson')
    this.showPicture('imgTitle', 'outPic/commonBarBg.png')
    showLandscape(this, 'leftBackGround', 'outPic/role_bg.png')
    showLandscape(this, 'rightBackGround', 'outPic/role_bg.png')
    this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
    this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    followGrowth(this, this.updateComparison)
    this.updateComparison()
    this.showPlayer(2, gameData.lookInfo.playerInfo)
    this.layOutList()
  }

  private updateComparison() {
    this.showPlayer(1, gameData.selfPlayerInfo!)
    this.comparison = compareCombatPower()
    this.showComparison()
  }

  private showComparison() {
    this.groupViews.forEach((view, i) => {
      const group = this.comparison[i]!
      view.show(group)
      const isOpen = !view.getFold()
      if (isOpen) this.showRows(group)
    })
  }

  private showRows({ rows }: ComparedGroup) {
    this.rowViews.forEach((view, i) => {
      view.show(rows[i]!)
    })
  }

  private makeGroup() {
    const view = this.own(new LookCompareItem())
    onClickInList(view, () => this.toggleGroup(view), this)
    return view
  }

  /** Folds a group out or in. Only one group is open at a time. */
  private toggleGroup(chosen: LookCompareItem) {
    const isOpening = chosen.getFold()
    for (const view of this.groupViews) view.setFold(true)
    for (const row of this.rowViews) this.drop(row)
    this.rowViews = []
    if (isOpening) {
      const { rows } = this.comparison[this.groupViews.indexOf(chosen)]!
      chosen.setFold(false)
      this.rowViews = rows.map(() => this.own(new LookCompareItem2()))
    }
    this.showComparison()
    this.layOutList()
  }

  private layOutList() {
    this.list.removeAllItems()
    for (const view of this.groupViews) {
      const isOpen = !view.getFold()
      this.list.pushBackItem(view)
      if (isOpen) for (const row of this.rowViews) this.list.pushBackItem(row)
    }
    this.list.resetPos()
  }

  /** Shows a player on the left side (1) or the right side (2). */
  private showPlayer(side: 1 | 2, player: PlayerDetailInfo) {
    const { nick, xianwei, combat, characterInfo } = player
    const rank = xianwei >= FIRST_SHOWN_RANK ? `（${NameType.getXianweiName(xianwei)}）` : ''
    this.setTexts({ [`name${side}`]: nick + rank, [`combatNum${side}`]: combat })
    const y = (FIGURE_PLACEMENT.y + characterInfo.getYOffset()) * FIGURE_PLACEMENT.scale
    showFigure(this, `playerView${side}`, player, { ...FIGURE_PLACEMENT, y })
  }
}
