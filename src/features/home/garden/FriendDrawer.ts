import { gameData } from '../../../core/roots'
import { onClickInList } from '../../../ui/common/onClick'
import { PropController } from '../../../ui/common/PropController'
import { PropInfo, StepType } from '../../../ui/common/PropInfo'
import { RowList } from '../../../ui/common/RowList'
import { getNow } from '../crops'
import type { HomeFriendInfo } from '../HomeFriendInfo'
import { HomeFriendItemView } from './HomeFriendItemView'
import type { HomePanel } from './HomePanel'

const HIDDEN_Y = 45
const SHOWN_Y = 240
/** In points per frame. */
const SLIDE_SPEED = 10
const SLIDE_ACCELERATION = 5
const NO_SLIDE_TIME_LIMIT = 0
/** The friends are sorted when the drawer opens, but at most once in this many seconds. */
const MIN_SECONDS_BETWEEN_SORTS = 10

/** The drawer at the lower edge of the garden, with the friends whose gardens the player can visit. */
export class FriendDrawer {
  private readonly slide: PropController
  private readonly cards: RowList<HomeFriendInfo, HomeFriendItemView>
  private isShown = false
  private lastSortTime = -1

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

  update({ fromStart = false } = {}) {
    const { friendInfoList, friendInfoTab } = gameData.homeInfo
    const gardens = friendInfoList.map(userId => friendInfoTab.get(userId)!)
    this.cards.show(gardens, { fromStart })
    this.panel.reveal(gameData.homeInfo.getFriendTip(), 'friendBtn/friendTipIcon')
  }

  private makeCard(home: HomeFriendInfo) {
    const card = new HomeFriendItemView(home)
    onClickInList(card, () => this.panel.visit(card.getFriendHomeInfo().userId), this)
    return card
  }

  private toggle() {
    this.isShown = !this.isShown
    this.slideTo(this.isShown ? SHOWN_Y : HIDDEN_Y)
    if (this.isShown) this.sortFriends()
  }

  private slideTo(endY: number) {
    const drawer = this.panel.find('friendBtn')
    this.slide.setInfo([])
    // After two presses within one frame the drawer is already where it should go.
    if (drawer.y === endY) return
    const direction = Math.sign(endY - drawer.y)
    const speed = direction * SLIDE_SPEED
    const acceleration = direction * SLIDE_ACCELERATION
    this.slide.addInfo(
      new PropInfo(drawer, StepType.y, NO_SLIDE_TIME_LIMIT, drawer.y, endY, speed, acceleration),
    )
    this.slide.pStart()
  }

  private sortFriends() {
    const now = getNow()
    const isRecent = this.lastSortTime >= 0 && now - this.lastSortTime <= MIN_SECONDS_BETWEEN_SORTS
    if (isRecent) return
    this.lastSortTime = now
    gameData.homeInfo.friendInfoSort(true)
    this.update({ fromStart: true })
  }
}
