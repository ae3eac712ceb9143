import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { LookInfo } from '../LookInfo'
import { PropertyView } from './PropertyView'
import { type Renamer, RoleDisplayView } from './RoleDisplayView'

/** A player's figure with his worn equipment, and his properties. Without `inspected` it is the local player. */
export class PropertyPanel extends QVPanel {
  constructor(controller: Renamer | null, inspected: LookInfo | null = null) {
    super('rolePanel.ExportJson')
    this.put('roleLayer', new RoleDisplayView(controller, inspected))
    this.put('bagLayer', new PropertyView(inspected))
    this.reveal(inspected !== null, 'addFriendBtn', 'tipLabel', 'addIcon')
    if (inspected) {
      this.setTexts({ tipLabel: getText('PropertyPanel.text1') })
      this.onPress({ addFriendBtn: () => gameData.lookInfo.addFriend() })
    } else this.put('moneyLayer', new MoneyView())
  }
}
