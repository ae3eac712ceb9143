import { gameData } from '../../../core/roots'
import { onClick } from '../../../ui/common/onClick'
import { PropController } from '../../../ui/common/PropController'
import { PropInfo } from '../../../ui/common/PropInfo'
import { RowList } from '../../../ui/common/RowList'
import { getNow } from '../crops'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { HomeFriendItemView } from './HomeFriendItemView'
import type { HomePanel } from './HomePanel'

const HIDDEN_Y = 45
const SHOWN_Y = 240
const SPEED = 10
const ACCELERATION = 5
const MOVES_Y = 2
/** In seconds: whoever opens the drawer again sooner finds it as it was. */
const FRESH = 10

/** The neighbours whose gardens can be visited, at the lower edge of the garden. */
export class FriendDrawer {
  private readonly slide: PropController
  private readonly cards: RowList<HomeFriendInfo, HomeFriendItemView>
  private isShown = false
  private refreshedAt = -1

  constructor(private readonly panel: HomePanel) {
    this.slide = panel.own(new PropController())
    this.cards = new RowList(panel, 'friendBtn/scrollView__1', {
      id: ({ userId }) => userId,
      make: home => this.makeCard(home),
      fill: (card, home) => card.show(home),
      empty: 'friendBtn/emptyLabel',
    })
    panel.find('friendBtn').y = HIDDEN_Y
    panel.onPress({ friendBtn: () => this.toggle() })
  }

  update(fromStart = false) {
    const { friendInfoList, friendInfoTab } = gameData.homeInfo
    this.cards.show(
      friendInfoList.map(userId => friendInfoTab.get(userId)!),
      fromStart,
    )
    this.panel.reveal(gameData.homeInfo.getFriendTip(), 'friendBtn/friendTipIcon')
  }

  private makeCard(home: HomeFriendInfo) {
    const card = new HomeFriendItemView(home)
    onClick(card, () => this.panel.visit(card.getFriendHomeInfo().userId), this, true)
    return card
  }

  private toggle() {
    const drawer = this.panel.find('friendBtn')
    this.isShown = !this.isShown
    const [end, way] = this.isShown ? [SHOWN_Y, 1] : [HIDDEN_Y, -1]
    this.slide.setInfo([new PropInfo(drawer, MOVES_Y, 0, drawer.y, end, way * SPEED, way * ACCELERATION)])
    this.slide.pStart()
    const now = getNow()
    if (!this.isShown || (this.refreshedAt >= 0 && now - this.refreshedAt <= FRESH)) return
    this.refreshedAt = now
    gameData.homeInfo.friendInfoSort(true)
    this.update(true)
  }
}
