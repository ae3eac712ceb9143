import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { LevelType } from '../../../data/LevelType'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { Career } from '../Career'
import type { FriendInfo } from '../FriendInfo'

/** What the friend is picked for. */
export const PickerKind = { marriage: 1, oath: 2 } as const

const MIN_FRIEND_LEVELS: Readonly<Record<number, number>> = {
  [PickerKind.marriage]: LevelType.marryLevel,
  [PickerKind.oath]: LevelType.jieYiLevel,
}

/** The friends who can be picked: those who are online, for a marriage only those of the other sex. */
export function listPartners(kind: number) {
  const { friendList, selfPlayerInfo } = gameData
  if (kind !== PickerKind.marriage) return friendList.getOnlineList()
  const isMale = selfPlayerInfo?.getSex()
  return friendList.getOnlineList(isMale ? Career.female : Career.male)
}

/** The list from which the player picks a friend for a marriage or an oath. */
export class MarryFriendListPanel extends QVPanel {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (friend: FriendInfo) => this.makeRow(friend),
    id: friend => friend.getId(),
    gap: [0, 10],
  })

  constructor(
    private readonly kind: number,
    private readonly pos: number,
  ) {
    super('marryFriendListView.ExportJson', { mask: 100, closesWithMap: true, closesOnTouchOutside: true })
    this.onPress({ closeBtn: this.dispose })
    this.rows.show(listPartners(kind))
  }

  private makeRow(friend: FriendInfo) {
    const row = new MarryFriendListItem(friend)
    onClickInList(row, () => this.choose(friend), this)
    return row
  }

  private choose(friend: FriendInfo) {
    const minLevel = MIN_FRIEND_LEVELS[this.kind] ?? 0
    if (friend.info.level < minLevel) {
      facade.tipsManager.quickTip.show(getText('MarryFriendListPanel.text1', minLevel))
      return
    }
    facade.dispatcher.tell(EventNames.marry_chooseFriend, { id: friend.getId(), pos: this.pos })
    this.dispose()
  }
}

class MarryFriendListItem extends QVNode {
  constructor({ info }: FriendInfo) {
    super('marryFriendListItem.ExportJson')
    this.setTexts({ Label_756638: info.nick })
  }
}
