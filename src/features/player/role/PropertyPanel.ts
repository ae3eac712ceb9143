import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { LookInfo } from '../LookInfo'
import { PropertyView } from './PropertyView'
import { type Renamer, RoleDisplayView } from './RoleDisplayView'

/** What a player wears, and how strong he is. */
export class PropertyPanel extends QVPanel {
  constructor(controller: Renamer | null, looked: LookInfo | null = null) {
    super('rolePanel.ExportJson')
    this.put('roleLayer', new RoleDisplayView(controller, looked))
    this.put('bagLayer', new PropertyView(looked))
    this.reveal(looked !== null, 'addFriendBtn', 'tipLabel', 'addIcon')
    if (looked) {
      this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
      this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    } else this.put('moneyLayer', new MoneyView())
  }
}
