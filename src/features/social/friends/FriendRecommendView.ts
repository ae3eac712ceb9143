import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVCheckBox } from '../../../ui/widgets/QVCheckBox'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { RecommendedPlayer } from '../FriendList'
import { showPlayer } from '../showPlayer'

/** Tells the server that the friend request goes to a recommended player. */
const RECOMMENDED = 1

/** The recommended players. One press sends a friend request to all that are ticked. */
export class FriendRecommendView extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (player: RecommendedPlayer) => this.makeRow(player),
    id: ([userId]) => userId,
    // Rows are never refilled: a player who is recommended again keeps his tick.
    fill: () => {},
    columns: 2,
    gap: [11, 10],
  })

  constructor() {
    super('sjTuiJianView.ExportJson')
    this.onPress({ addBtn: this.addTickedPlayers })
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

  private addTickedPlayers() {
    const { selfDataMessageSender, tipsManager } = facade
    const players = this.getTickedPlayers()
    if (players.length === 0) {
      tipsManager.quickTip.show('请勾选一个推荐好友')
      return
    }
    for (const [_userId, nick, _level, _vipLevel, _combat, serverId] of players) {
      selfDataMessageSender.sendAddFriend(serverId, nick, RECOMMENDED)
    }
    this.enable(false, 'addBtn')
    selfDataMessageSender.sendGetTuiJianCount()
  }

  /** Leaves out players to whom the list was not scrolled yet: they have no row, so no tick either. */
  private getTickedPlayers() {
    return gameData.friendList.tuiJianList.filter(([userId]) => this.rows.getRow(userId)?.isTicked())
  }
}

/** A recommended player with a check box. At first it is ticked. */
class FriendRecommendItemView extends QVNode {
  private readonly checkBox = this.find('checkBox', QVCheckBox)

  constructor(player: RecommendedPlayer) {
    super('sjTuiJianItemView.ExportJson')
    const [_userId, nick, _level, vipLevel, combat, _serverId, career] = player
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
