import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { followGrowth } from '../../../ui/common/followGrowth'
import { onClick } from '../../../ui/common/onClick'
import { showFigure } from '../../../ui/common/showFigure'
import { QVListView } from '../../../ui/widgets/QVListView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { PlayerDetailInfo } from '../PlayerDetailInfo'
import { compareFights } from './compareFights'
import { LookCompareItem, LookCompareItem2 } from './LookCompareItem'

/** Where the figures stand in their places, in points of their own scale. */
const FIGURE = { x: 40, y: -12, scale: 1.1, order: 30 }

/** The own player beside the one who is looked at. */
export class LookComparePanel extends QVPanel {
  private readonly list = this.find('scrollowView', QVListView)
  private comparison = compareFights()
  private readonly groups = this.comparison.map(() => this.makeGroup())
  private details: LookCompareItem2[] = []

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
    this.layOut()
  }

  private compare() {
    this.showPlayer(1, gameData.selfPlayerInfo!)
    this.comparison = compareFights()
    this.showComparison()
  }

  private showComparison() {
    for (const [i, view] of this.groups.entries()) {
      const group = this.comparison[i]!
      view.show(group)
      if (!view.getFold()) for (const [j, detail] of this.details.entries()) detail.show(group.rows[j]!)
    }
  }

  private makeGroup() {
    const view = this.own(new LookCompareItem())
    onClick(view, () => this.unfold(view), this, true)
    return view
  }

  /** One group at a time; the open one closes. */
  private unfold(chosen: LookCompareItem) {
    const isOpening = chosen.getFold()
    for (const view of this.groups) view.setFold(view !== chosen || !isOpening)
    for (const detail of this.details) this.drop(detail)
    const { rows } = this.comparison[this.groups.indexOf(chosen)]!
    this.details = isOpening ? rows.map(() => this.own(new LookCompareItem2())) : []
    this.showComparison()
    this.layOut()
  }

  private layOut() {
    this.list.removeAllItems()
    for (const view of this.groups) {
      this.list.pushBackItem(view)
      if (!view.getFold()) for (const detail of this.details) this.list.pushBackItem(detail)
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
