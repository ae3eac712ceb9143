import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { RecommendedPlayer } from '../FriendList'
import { showPlayer } from '../showPlayer'

const RECOMMENDED = 1

/** The recommended players. One press sends a friend request to all that are ticked. */
export class FriendRecommendView extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (player: RecommendedPlayer) => this.makeRow(player),
    id: ([userId]) => userId,
    // Nothing to refill: a player who is recommended again keeps his tick.
    fill: () => {},
    columns: 2,
    gap: [11, 10],
  })

  constructor() {
    super('sjTuiJianView.ExportJson')
    this.onPress({ addBtn: this.addAll })
    this.follow(gameData.friendList, EventNames.commom_friendTJListUpdate, () =>
      this.rows.show(gameData.friendList.tuiJianList, { fromStart: true }),
    )
    facade.selfDataMessageSender.sendGetTuiJianList()
  }

  private makeRow(player: RecommendedPlayer) {
    const row = new FriendRecommendItemView(player)
    onClickInList(row, row.toggle, row)
    return row
  }

  /** Only asks players whose row has been in view. */
  private addAll() {
    const players = gameData.friendList.tuiJianList.flatMap(([userId]) => {
      const row = this.rows.getRow(userId)
      return row?.isTicked() ? [row.player] : []
    })
    for (const [, nick, , , , serverId] of players) {
      facade.selfDataMessageSender.sendAddFriend(serverId, nick, RECOMMENDED)
    }
    if (players.length > 0) {
      this.enable(false, 'addBtn')
      facade.selfDataMessageSender.sendGetTuiJianCount()
    } else facade.tipsManager.quickTip.show('请勾选一个推荐好友')
  }
}

class FriendRecommendItemView extends QVNode {
  private readonly checkBox = this.find('checkBox', QVCheckBox)

  constructor(readonly player: RecommendedPlayer) {
    super('sjTuiJianItemView.ExportJson')
    const [, nick, , vipLevel, combat, , career] = player
    showPlayer(this, { nick, vipLevel, career })
    this.setTexts({ combatLabel: facade.stringUtils.getWanCount(combat) })
    // A press anywhere on the row toggles the box.
    this.checkBox.setTouchEnabled(false)
    this.checkBox.setSelected(true)
  }

  isTicked() {
    return this.checkBox.getSelected()
  }

  toggle() {
    this.checkBox.setSelected(!this.isTicked())
  }
}
