import { MoneyView } from '../../../ui/common/MoneyView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { BagView } from './BagView'
import { type Renamer, RoleDisplayView } from './RoleDisplayView'

/** The local player's figure with his worn equipment, and his bags. */
export class BagPanel extends QVPanel {
  constructor(controller: Renamer) {
    super('rolePanel.ExportJson')
    this.put('roleLayer', new RoleDisplayView(controller))
    this.put('bagLayer', new BagView())
    this.put('moneyLayer', new MoneyView())
    this.reveal(false, 'addFriendBtn', 'tipLabel', 'addIcon')
  }
}
